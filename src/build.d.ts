/** The chosen set of settings, written in by the build. Unit tests run without it. */
declare const VENDARO_ENV: 'dev' | 'test' | 'prod' | undefined;
