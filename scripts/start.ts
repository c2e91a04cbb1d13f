/*
 * Brings the browser build up to date, then serves it until the command is ended.
 */
import { serve } from './serve';
import { buildWeb, WEB_ROOT } from './webBuild';

async function start() {
  console.log('Bringing the browser build up to date…');
  await buildWeb();
  await serve({ webRoot: WEB_ROOT });
}

start().catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
