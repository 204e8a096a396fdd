/** The small pictures that come inside the reference data, as data URLs. */

const svg = (width: number, height: number, content: string): string =>
  `data:image/svg+xml;base64,${btoa(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`,
  )}`;

/**
 * Both sacks share these paths; the transform sets their size and place within the 80 by 80
 * picture. The body ends at y 79, which lands at 16 + 79 * .77 = 76.8 for the small one and 2 + 79
 * * .94 = 76.3 for the large one, so they stand on nearly the same ground. The tie and the
 * highlight keep their colours whatever the fill.
 */
const sack = (fill: string, transform: string): string =>
  svg(
    80,
    80,
    `<g transform="${transform}" stroke-linecap="round">
      <path d="M25 17 17 5c-1-2 0-4 3-4 4 0 5 3 8 3s4-3 7-3 4 3 7 3 4-3 8-3c3 0 4 2 3 4l-8 12z" fill="${fill}"/>
      <path d="M24 18h22c14 8 22 24 22 40 0 13-6 21-18 21H20C8 79 2 71 2 58c0-16 8-32 22-40z" fill="${fill}"/>
      <path d="M17 36c-5 7-7 14-7 22" fill="none" stroke="#fff" stroke-width="4" opacity=".3"/>
      <path d="M24 18h22" stroke="#fd0" stroke-width="6"/>
    </g>`,
  );

/**
 * Encoded once, when the module loads, so svg and sack must be defined above. The yellow bag has
 * paths of its own, drawn directly in the 80 by 80 box without a transform. Encoding goes through
 * btoa, which throws on characters beyond Latin-1, so the markup must stay within them.
 */
export const bagIcons = {
  small: sack('#1080d3', 'translate(13 16) scale(.77)'),
  large: sack('#101820', 'translate(7 2) scale(.94)'),
  yellow: svg(
    80,
    80,
    `<path d="M10 30C6 8 30 8 26 30M54 30C50 8 74 8 70 30" fill="none" stroke="#101820" stroke-width="5"/>
    <path d="M4 28h72l-4 44a5 5 0 0 1-5 5H13a5 5 0 0 1-5-5z" fill="#fd0"/>
    <path d="M4 28h72l-1 10H5z" fill="#f0a800"/>
    <path d="M30 50 40 65 50 50" fill="none" stroke="#101820" stroke-width="5.3" stroke-linecap="round" stroke-linejoin="round"/>
    <path d="M38.6 44.3h2.8v4.2l-1.4-.9-1.4.9z" fill="#f0a800"/>`,
  ),
};

/** By the shop's name; not every shop has one. */
export const shopLogos: Record<string, string> = {
  'Desert Home Center': svg(
    80,
    80,
    `<rect width="80" height="80" rx="16" fill="#a85c3a"/>
    <circle cx="59" cy="22" r="9" fill="#ffd9a0"/>
    <path d="M12 44 38 20l26 24h-7v20H44V48H32v16H19V44z" fill="#fff"/>`,
  ),
  'Copper State Furniture': svg(
    80,
    80,
    `<rect width="80" height="80" rx="16" fill="#1f5c57"/>
    <rect x="23" y="18" width="34" height="30" rx="8" fill="#e9a66b"/>
    <path d="M14 40a6 6 0 0 1 12 0v5h28v-5a6 6 0 0 1 12 0v18h-6v6h-6v-6H26v6h-6v-6h-6z" fill="#fff"/>`,
  ),
};
