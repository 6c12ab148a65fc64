/**
 * After a refusal, in a form that keeps what was typed: what is pasted next replaces the old secret.
 * Nobody could see that both stand there.
 */
export function selectSecret(field: HTMLInputElement | null): void {
  field?.focus();
  field?.select();
}
