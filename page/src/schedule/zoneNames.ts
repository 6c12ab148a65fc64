/** Of some cities, the platform lists only the name that they had. */
const NAMES_TODAY: Partial<Record<string, string>> = {
  'Africa/Asmera': 'Asmara',
  'America/Coral_Harbour': 'Atikokan',
  'America/Godthab': 'Nuuk',
  'Asia/Calcutta': 'Kolkata',
  'Asia/Katmandu': 'Kathmandu',
  'Asia/Rangoon': 'Yangon',
  'Asia/Saigon': 'Ho Chi Minh',
  'Atlantic/Faeroe': 'Faroe',
  'Europe/Kiev': 'Kyiv',
  'Pacific/Enderbury': 'Kanton',
  'Pacific/Ponape': 'Pohnpei',
  'Pacific/Truk': 'Chuuk',
};

/** What a search finds a zone by, besides the name that it is stored under. */
export const zoneNameToday = (zone: string): string | undefined => NAMES_TODAY[zone];

export const readableZone = (zone: string): string => zone.replaceAll('_', ' ');
