/*
 * Brings the browser build up to date and tells whether that took any work.
 */
import { buildWeb, WEB_ROOT } from './webBuild';

async function build() {
  const made = await buildWeb();
  console.log(made ? `The browser build lies in ${WEB_ROOT}/.` : 'Nothing has changed since the last build.');
}

build().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
