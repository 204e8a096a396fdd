/*
 * Turns a direction step into what the page draws: an icon path, plain text, and the texts for
 * distance and duration.
 */
import type { DirectionStep } from '@core/services/places/google-geocode.service';

export interface Turn {
  icon: string;
  instruction: string;
  distance?: string;
  duration?: string;
}

const SIDED = ['turn', 'turn-slight', 'turn-slightly', 'turn-sharp', 'uturn', 'keep', 'fork', 'ramp', 'roundabout'];
/**
 * Nine names with two sides each, plus merge, make 19 known maneuvers. The name becomes part of a
 * file name, so an unknown or missing one falls back to the straight icon.
 */
const MANEUVERS = new Set(['merge', ...SIDED.flatMap((name) => [`${name}-left`, `${name}-right`])]);

export function turnOf({ maneuver = '', html_instructions, distance, duration }: DirectionStep): Turn {
  return {
    icon: `assets/img/driver/step/dir-${MANEUVERS.has(maneuver) ? maneuver : 'straight'}.svg`,
    instruction: plainText(html_instructions ?? ''),
    distance: distance?.text,
    duration: duration?.text,
  };
}

/** A parsed document runs no script and loads no picture. */
function plainText(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  // Their content would otherwise count as text.
  body.querySelectorAll('script, style').forEach((unseen) => unseen.remove());
  // Without these spaces "left<div>Pass" would read "leftPass". The surplus ones are collapsed at
  // the end.
  body.querySelectorAll('div, p, br, li').forEach((block) => {
    block.before(' ');
    block.after(' ');
  });
  return body.textContent.replace(/\s+/g, ' ').trim();
}
