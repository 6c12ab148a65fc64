/**
 * After a refusal, what is pasted next goes here, and replaces a secret that was kept: nobody could see
 * that both stand there.
 */
export function selectSecret(field: HTMLInputElement | null): void {
  field?.focus();
  field?.select();
}
