/** How to close the screens that the running test has opened. Apart from `openScreen`, so that the setup stays light. */
export const openScreens: (() => Promise<void>)[] = [];
