import { serve } from './serve';
import { buildWeb, WEB_ROOT } from './webBuild';

async function start() {
  console.log('Building the browser app when something has changed…');
  await buildWeb();
  await serve({ webRoot: WEB_ROOT });
}

start().catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
