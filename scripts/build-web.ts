import { buildWeb, WEB_ROOT } from './webBuild';

buildWeb().then(
  (made) =>
    console.log(
      made ? `The browser build lies in ${WEB_ROOT}/.` : 'Nothing has changed since the last build.',
    ),
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);
