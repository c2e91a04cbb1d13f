const { getSentryExpoConfig } = require('@sentry/react-native/metro');

const config = getSentryExpoConfig(__dirname, { includeWebReplay: false });

// The script holds the values of app.json and the local server's address. Without this they would come from the cache, as they were.
config.cacheVersion = JSON.stringify([require('./app.json'), process.env.EXPO_PUBLIC_LOCAL_SERVER]);

// A module is evaluated when it is first used: the start costs what the first screen needs, however large the app is.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The browser's reader of QR codes.
config.resolver.assetExts.push('wasm');

const { resolveRequest } = config.resolver;
config.resolver.resolveRequest = (context, name, platform) =>
  // The router's own tab bar, which the app does not use, would add a font of a megabyte.
  name === 'expo-symbols' ? { type: 'empty' } : resolveRequest(context, name, platform);

module.exports = config;
