import type { Phone } from '../app.ts';
import { top } from './driving.ts';

/** The jobs of the history on top. */
export const historyRows = (phone: Phone) => top(phone).locator('.rows > button');
