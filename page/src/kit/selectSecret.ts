/**
 * After a refusal, what is pasted next goes here, and replaces a secret that was kept: nobody could see
 * that both stand there.
 */
export function selectSecret(field: HTMLInputElement | null): void {
  const { activeElement, body } = document;
  // What somebody writes elsewhere by then would go on here, unseen.
  if (activeElement !== body && !field?.form?.contains(activeElement)) return;
  field?.focus();
  field?.select();
}
