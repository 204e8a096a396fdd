// Passes the development server's calls and sockets on to the local back end.
export default {
  '/api': { target: process.env.VENDARO_BACKEND ?? 'http://127.0.0.1:4300', ws: true },
  '/control': { target: process.env.VENDARO_BACKEND ?? 'http://127.0.0.1:4300' },
};
