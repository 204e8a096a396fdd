/**
 * Declares what the tools share: the root folder and helpers for Chromium, ports and the back end.
 */
export const root: string;
export function installedChromium(): string | undefined;
export function ensureChromium(): Promise<void>;
export function freePort(wanted: number): Promise<number>;
export function startBackEnd(
  args?: string[],
  options?: { watch?: boolean; onLine?: (line: string) => void },
): Promise<{ address: string; stop: () => void }>;
