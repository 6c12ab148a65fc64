import {
  File,
  FileArchive,
  FileCode,
  FileMusic,
  FileSpreadsheet,
  FileText,
  FileType,
  Film,
  Image,
  type LucideIcon,
} from 'lucide-react';

const PDF = FileType;

const EXTENSIONS: [LucideIcon, string][] = [
  [Image, 'png jpg jpeg gif webp svg avif heic'],
  [Film, 'mp4 mov webm mkv'],
  [FileMusic, 'mp3 wav ogg flac m4a opus'],
  [PDF, 'pdf'],
  [FileArchive, 'zip tar gz tgz 7z rar'],
  [FileSpreadsheet, 'csv tsv xls xlsx numbers'],
  [FileCode, 'js ts tsx jsx json py go rs html css sh yaml yml toml'],
  [FileText, 'md txt doc docx rtf pages'],
];

const BY_EXTENSION = new Map(
  EXTENSIONS.flatMap(([icon, names]) => names.split(' ').map((name) => [name, icon] as const)),
);

const BY_MAJOR_TYPE = new Map([
  ['image', Image],
  ['video', Film],
  ['audio', FileMusic],
]);

/** The type tells most; a name tells what a type such as text/plain or none leaves open. */
export function attachmentIconFor(mimeType = '', name = ''): LucideIcon {
  const majorType = mimeType.split('/', 1)[0] ?? '';
  const dot = name.lastIndexOf('.');
  return (
    BY_MAJOR_TYPE.get(majorType) ??
    (mimeType === 'application/pdf' ? PDF : undefined) ??
    (dot >= 0 ? BY_EXTENSION.get(name.slice(dot + 1).toLowerCase()) : undefined) ??
    (majorType === 'text' ? FileText : File)
  );
}
