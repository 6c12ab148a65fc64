const CODE = /^[\w-]+={0,2}$/;
const MAX_LENGTH = 1024;

/** The code that the sign-in page shows at its end, as far as its form can tell; else null. */
export function parseSignInCode(pasted: string): string | null {
  const code = pasted.trim();
  return code.length <= MAX_LENGTH && CODE.test(code) ? code : null;
}
