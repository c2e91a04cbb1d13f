// app.json, and what depends on the build's environment.

// Android refuses http:, which is all that the local server speaks. Only a build made for that server allows it.
const usesCleartextTraffic = process.env.EXPO_PUBLIC_LOCAL_SERVER?.startsWith('http:') ?? false;

module.exports = ({ config }) => ({
  ...config,
  plugins: [...config.plugins, ['expo-build-properties', { android: { usesCleartextTraffic } }]],
});
