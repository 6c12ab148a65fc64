/** A voice is named as in "Calm Narrator - warm, low". */
export function splitVoiceName(voiceName: string): { name: string; tags: string } {
  const at = voiceName.indexOf(' - ');
  return at < 0
    ? { name: voiceName, tags: '' }
    : { name: voiceName.slice(0, at), tags: voiceName.slice(at + 3) };
}
