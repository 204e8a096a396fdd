/** The chosen set of settings, written in by the build. */
declare const VENDARO_ENV: 'dev' | 'test' | 'prod';
