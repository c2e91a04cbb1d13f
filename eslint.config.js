const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

const floors = require('./tools/lint/floors');
const phone = require('./tools/lint/phone');

// Packages that touch the phone or the browser, and the one place that may import them.
const DEVICE_PACKAGES = [
  'expo-application',
  'expo-audio',
  'expo-battery',
  'expo-camera',
  'expo-clipboard',
  'expo-contacts',
  'expo-crypto',
  'expo-device',
  'expo-document-picker',
  'expo-file-system',
  'expo-file-system/legacy',
  'expo-haptics',
  'expo-image-manipulator',
  'expo-image-picker',
  'expo-intent-launcher',
  'expo-keep-awake',
  'expo-location',
  'expo-media-library',
  'expo-network',
  'expo-notifications',
  'expo-screen-orientation',
  'expo-secure-store',
  'expo-sharing',
  'expo-speech',
  'expo-task-manager',
  'expo-updates',
  'expo-video',
  'expo-web-browser',
  'modern-screenshot',
  'react-native-compressor',
  'react-native-video-trim',
  'react-native-view-shot',
  'react-native-webview',
  '@sentry/react-native',
  '@maplibre/maplibre-react-native',
  'maplibre-gl',
  'pmtiles',
  'zxing-wasm/reader',
];

const noAlert = {
  name: 'react-native',
  importNames: ['Alert'],
  message: 'No system alerts: ask with openConfirm or openActions, tell with showToast (@/ui/sheets).',
};
const noPlatform = {
  name: 'react-native',
  importNames: ['Platform', 'NativeModules', 'TurboModuleRegistry'],
  message: 'Screens do not ask where they run: write a small interface with two files in src/platform.',
};
const noDevice = DEVICE_PACKAGES.map((name) => ({
  name,
  message: 'Only src/platform touches the phone or the browser: use its interface, or add one there.',
}));
const kitViews = {
  name: 'react-native',
  importNames: ['Pressable', 'ActivityIndicator'],
  message:
    'Use Pressable of @/platform/screen/Pressable, whose touch area works in a browser too, and Spinner of @/ui/Spinner.',
};
const wholeIconSets = {
  name: '@expo/vector-icons',
  message: 'This import ships every icon font: use Icon of @/ui/Icon.',
};

const noFetch = [
  'error',
  { name: 'fetch', message: 'Use api of @/core/api/client; files go through @/core/upload.' },
  { name: 'XMLHttpRequest', message: 'Use api of @/core/api/client; files go through @/core/upload.' },
  { name: 'alert', message: 'Use showToast or openConfirm of @/ui/sheets.' },
  { name: 'confirm', message: 'Use openConfirm of @/ui/sheets.' },
];

// The places that send requests of their own, beside the API client: what each asks is no JSON of the API, or must
// not wait for the client's retries.
const BARE_FETCH = [
  'src/maps/offline/{darkStyle,packRequests,packStyles}.ts',
  'src/platform/storage/files.{memory,web}.ts',
  'src/core/api/attempt.ts',
  'src/core/api/mediaHosts.ts',
  'src/platform/media/localCopies.web.ts',
  'src/platform/network/upload.ts',
  'src/platform/network/uploadForm.web.ts',
  'src/recording/requests.ts',
  'src/shell/versionGate/askServer.ts',
];

// What nobody has pressed: polls, counts, receipts. Their failures are told to nobody, and nothing shown depends on them.
const SILENT_WRITES = [
  'src/core/{api,push,session}/*.ts',
  'src/chat/{composer/typing,conversation/sync,round/diagnostics}.ts',
  'src/feed/{ads,home/inSight,video/players}.ts',
  'src/feed/post/PostView.tsx',
  'src/passport/badges/newBadges.ts',
  'src/publish/viewer/usePlaying.ts',
  'src/recording/postTrack.ts',
  'src/service/provider/ContactsSheet.tsx',
  'src/shell/signin/signIn.ts',
  'src/social/club/teamPage.ts',
];
const silentWrite = {
  selector:
    'CallExpression[callee.object.name="api"][callee.property.name=/^(post|put|patch|delete)$/], CallExpression[callee.name="apiRequest"]',
  message: 'What a press sends goes through write of @/core/api/write: it knows the three ends of a write.',
};

const spreadLiteral = {
  selector: ':matches(ObjectExpression > SpreadElement, JSXSpreadAttribute) > ObjectExpression',
  message: 'Write the fields plainly: inside ...{ } nobody checks how they are spelt.',
};

const askPlatform = {
  selector:
    "MemberExpression[object.object.name='process'][object.property.name='env'][property.name='EXPO_OS']",
  message: 'Screens do not ask where they run: write a small interface with two files in src/platform.',
};

module.exports = defineConfig([
  { ignores: ['node_modules', 'dist', '.expo', '.cache', 'android', 'public', 'server/media', '**/*.json'] },
  expo,
  {
    plugins: { house: { rules: { floors, phone } } },
    rules: {
      'import/no-unresolved': 'off', // the type check does this, once for each platform
      'import/namespace': 'off',
      // These read every imported file again, for what the type check says anyway.
      'import/default': 'off',
      'import/named': 'off',
      'import/export': 'off',
      'import/no-named-as-default': 'off',
      'import/no-named-as-default-member': 'off',
      'import/order': [
        'error',
        {
          groups: [['builtin', 'external'], 'internal', ['parent', 'sibling', 'index']],
          pathGroups: [
            { pattern: '{@,@server}/**', group: 'internal' },
            { pattern: './**', group: 'parent', position: 'after' },
          ],
          pathGroupsExcludedImportTypes: [],
          distinctGroup: false, // no empty line before the neighbours
          'newlines-between': 'always',
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
      'react-hooks/preserve-manual-memoization': 'off', // speaks for a compiler that the build does not use
      'react-hooks/exhaustive-deps': 'error',
      'no-restricted-syntax': ['error', spreadLiteral],
    },
  },
  {
    files: ['**/*.{ts,tsx}'],
    plugins: { '@typescript-eslint': require('@typescript-eslint/eslint-plugin') },
    rules: {
      '@typescript-eslint/consistent-type-imports': [
        'error',
        { fixStyle: 'inline-type-imports', disallowTypeAnnotations: false },
      ],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    rules: {
      'house/floors': 'error',
      'no-restricted-globals': noFetch,
      'no-restricted-syntax': ['error', spreadLiteral, askPlatform, silentWrite],
      'no-restricted-imports': [
        'error',
        { paths: [noAlert, noPlatform, kitViews, wholeIconSets, ...noDevice] },
      ],
    },
  },
  {
    files: ['src/platform/**/*.{ts,tsx}'],
    rules: {
      'no-restricted-syntax': ['error', spreadLiteral],
      'no-restricted-imports': ['error', { paths: [noAlert, wholeIconSets] }],
    },
  },
  { files: ['src/ui/Spinner.tsx'], rules: { 'no-restricted-imports': 'off' } },
  { files: ['src/**/*.{ts,tsx}'], ignores: ['**/*.{web,test}.{ts,tsx}'], rules: { 'house/phone': 'error' } },
  { files: SILENT_WRITES, rules: { 'no-restricted-syntax': ['error', spreadLiteral, askPlatform] } },
  { files: BARE_FETCH, rules: { 'no-restricted-globals': 'off' } },
  {
    files: ['src/**/*.test.{ts,tsx}', 'src/**/testing/**'],
    rules: {
      'no-restricted-imports': 'off',
      'no-restricted-globals': 'off',
      'no-restricted-syntax': ['error', spreadLiteral],
      'house/floors': 'off',
    },
  },
  {
    // Tests load a module anew for each start of the app.
    files: ['**/*.test.{ts,tsx}', 'phone/**', 'scripts/**', 'tools/**'],
    rules: { '@typescript-eslint/no-require-imports': 'off' },
  },
  {
    // Playwright hands its fixtures on with a function called "use".
    files: ['e2e/**'],
    rules: { 'react-hooks/rules-of-hooks': 'off', 'no-empty-pattern': 'off' },
  },
  {
    files: ['**/*.js', 'jest.setup.js'],
    languageOptions: {
      globals: { jest: 'readonly', module: 'writable', require: 'readonly', __dirname: 'readonly' },
    },
  },
]);
