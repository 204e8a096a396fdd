interface ColorChoice {
  typeColor?: string;
  btnOkColor?: string;
  btnCancelColor?: string;
}

/** The caller's own colours first, else those that `typeColor` stands for. */
export function buttonColors({ typeColor, btnOkColor, btnCancelColor }: ColorChoice): { ok: string; cancel: string } {
  const warns = typeColor === 'okWar';
  return { ok: btnOkColor || (warns ? 'read' : 'default'), cancel: btnCancelColor || (warns ? 'grean' : 'default') };
}
