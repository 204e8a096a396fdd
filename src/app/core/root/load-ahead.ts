import { PageRoute } from '@platform/page-stack';

/** Few enough that what the user does meanwhile has hardly to wait. */
const AT_ONCE = 4;

/**
 * Brings the pages' code before anybody asks for it. It lies on the phone, and yet to fetch a page's ten to twenty
 * scripts at the tap takes longer than all else that the page does. Maps, scanner and dialogs still come when needed.
 */
export async function loadPagesAhead(routes: readonly PageRoute[]): Promise<void> {
  const waiting = routes.filter(({ load, onlyOnDemand }) => load && !onlyOnDemand);
  // A browser remembers a script that failed, and would not ask for it again: so the first failure is the last.
  while (waiting.length && navigator.onLine) {
    await Promise.all(waiting.splice(0, AT_ONCE).map(async (route) => (route.component = await route.load!())));
  }
}

/** A face that comes after its page has the page laid out twice. */
export async function loadFontsAhead(): Promise<void> {
  await Promise.all(
    ['bold 1em Tahoma', '1em TahomaRegular', '1em TahomaBold'].map((font) => document.fonts.load(font)),
  );
}
