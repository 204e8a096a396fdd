/** A name under a signature needs two words. Only a blank parts them. */
export function isFullName(name: string): boolean {
  return name.trim().includes(' ');
}
