// What the system browser shows while a person signs in.
import type { User } from '@tovrane/shared/models';

/**
 * The form names no address, so the button posts back to the one that showed the page, along with
 * its query. Name and email are escaped here because `page` inserts its content as it is.
 */
export const signInPage = ({ name, email }: User) =>
  page(
    'Sign in',
    `<h1>Sign in to Tovrane</h1>
     <p>The app on this computer asks to use your account.</p>
     <div class="person">
       <span class="initials" aria-hidden="true">${escaped(initialsOf(name))}</span>
       <span><strong>${escaped(name)}</strong><br />${escaped(email)}</span>
     </div>
     <form method="post"><button>Continue as ${escaped(name)}</button></form>`,
  );

/**
 * The script follows the link as soon as the page has loaded; the button and the code are there
 * for when that does not open the app. The script takes the first link in the document, so no
 * other link may come before it. In the handlers, `select` and `textContent` belong to the element
 * itself.
 */
export const codePage = ({ link, code }: { link: string; code: string }) =>
  page(
    'Signed in',
    `<h1>You’re signed in</h1>
     <p>Tovrane should open by itself. If it doesn’t:</p>
     <a class="button" href="${escaped(link)}">Open Tovrane</a>
     <p>Or copy this code and paste it into the app. It works once, for five minutes.</p>
     <textarea readonly rows="4" aria-label="Code" onfocus="select()">${escaped(code)}</textarea>
     <button class="quiet" onclick="navigator.clipboard.writeText(document.querySelector('textarea').value).then(() => (textContent = 'Copied'))">Copy code</button>
     <script>location.href = document.querySelector('a').href</script>`,
  );

/**
 * "Ada Lovelace King" gives "AL", and a single name gives one letter.
 */
const initialsOf = (name: string) =>
  name
    .split(/\s+/)
    .map((word) => word.charAt(0))
    .slice(0, 2)
    .join('');

/**
 * One pass replaces each character by its number, so a double quote becomes &#34; and the new
 * ampersands are not escaped again. Quotes are included because the link stands inside an
 * attribute.
 */
const escaped = (text: string) =>
  text.replaceAll(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Title and content go in unescaped, so callers must escape whatever comes from outside. `STYLE`
 * is declared further down, which works because it is read only when a page is made, after the
 * module has loaded.
 */
function page(title: string, content: string): Response {
  const html = `<!doctype html>
<html lang="en">
<meta charset="utf-8" />
<meta name="viewport" content="width=device-width" />
<title>${title} · Tovrane</title>
<style>${STYLE}</style>
<main>${content}</main>
</html>`;
  return new Response(html, { headers: { 'content-type': 'text/html; charset=utf-8' } });
}

/**
 * `light-dark` picks its first or second colour by the browser's preference, and it needs the
 * `color-scheme` line to do so. The rules below take their colours from these variables, apart
 * from the shadow, so a new colour has to be given for both schemes. Long emails and codes have no
 * spaces to break at, hence `overflow-wrap`.
 */
const STYLE = `
  :root {
    color-scheme: light dark;
    --ground: light-dark(#f5f4fa, #0b0e23);
    --surface: light-dark(#ffffff, #12163a);
    --ink: light-dark(#1d1830, #f4f2ff);
    --muted: light-dark(#686280, #a4a2c4);
    --line: light-dark(#e3e0ee, #272c57);
    --accent: light-dark(#5a50d6, #8d86ff);
    --on-accent: light-dark(#ffffff, #14122e);
  }
  * { box-sizing: border-box; }
  body {
    margin: 0; min-height: 100dvh; display: grid; place-items: center; padding: 24px;
    background: var(--ground); color: var(--muted);
    font: 15px/1.5 Inter, ui-sans-serif, system-ui, sans-serif;
  }
  main {
    width: 100%; max-width: 400px; padding: 36px clamp(20px, 8vw, 32px); border-radius: 20px; text-align: center;
    background: var(--surface); border: 1px solid var(--line);
    box-shadow: 0 16px 40px rgb(29 24 48 / 8%);
  }
  h1 { margin: 0 0 6px; color: var(--ink); font-size: 22px; line-height: 1.3; letter-spacing: -0.01em; }
  p { margin: 0 0 20px; text-wrap: balance; }
  .person {
    display: flex; align-items: center; gap: 12px; padding: 12px; margin-bottom: 20px;
    border: 1px solid var(--line); border-radius: 14px; text-align: start; overflow-wrap: anywhere;
  }
  .person strong { color: var(--ink); }
  .initials {
    flex: none; width: 40px; height: 40px; border-radius: 50%; display: grid; place-items: center;
    background: var(--accent); color: var(--on-accent); font-weight: 600;
  }
  button, .button {
    display: block; width: 100%; padding: 11px 16px; border: 0; border-radius: 12px; cursor: pointer;
    background: var(--accent); color: var(--on-accent); font: inherit; font-weight: 600;
    text-decoration: none; transition: filter 120ms;
  }
  button:hover, .button:hover { filter: brightness(1.08); }
  button:active, .button:active { filter: brightness(0.94); }
  :focus-visible { outline: 2px solid var(--accent); outline-offset: 2px; }
  .button { margin-bottom: 24px; }
  .quiet { background: none; color: var(--accent); }
  textarea {
    display: block; width: 100%; padding: 10px 12px; margin-bottom: 4px; resize: none;
    border: 1px solid var(--line); border-radius: 12px; background: var(--ground); color: var(--ink);
    font: 12px/1.5 ui-monospace, monospace; overflow-wrap: anywhere;
  }
`;
