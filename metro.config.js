const { getSentryExpoConfig } = require('@sentry/react-native/metro');

const config = getSentryExpoConfig(__dirname, { includeWebReplay: false });

// The script holds the values of app.json. Without this they would come from the cache, as they were.
config.cacheVersion = JSON.stringify(require('./app.json'));

// Imported by their packages and never run by a finished browser build: a gesture library that was replaced, and a
// check of versions for developers.
const IDLE = ['@egjs/hammerjs', 'react-native-reanimated/scripts/validate-worklets-version'];

const { resolveRequest } = config.resolver;
config.resolver.resolveRequest = (context, name, platform) => {
  // The router's own tab bar, which the app does not use, would add a font of a megabyte.
  if (name === 'expo-symbols') return { type: 'empty' };
  if (platform === 'web' && !context.dev && IDLE.includes(name)) return { type: 'empty' };
  // What two lazily loaded parts share is loaded at the start. The catalogue shows every view there is and would bring
  // them all: the app's own build leaves it out.
  const app = process.env.WITHOUT_CATALOGUE && name === '../catalogue';
  return resolveRequest(context, app ? 'expo-router/entry' : name, platform);
};

module.exports = config;
