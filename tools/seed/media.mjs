// Makes the local server's pictures, clips and documents in server/media/seed. Run once; the result is committed.
//
//   npm i --no-save @dicebear/core@9.4.3 @dicebear/open-peeps@9.4.3 thumbhash@0.1.1
//   apt-get install ffmpeg espeak-ng && apt-get download lomiri-wallpapers-16.04 && dpkg-deb -x lomiri*.deb wall
//   node tools/seed/media.mjs wall/usr/share/backgrounds
import { createAvatar } from '@dicebear/core';
import * as peeps from '@dicebear/open-peeps';
import { chromium } from '@playwright/test';
import { Buffer } from 'node:buffer';
import { execSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { rgbaToThumbHash } from 'thumbhash';

const OUT = 'server/media/seed';
const RIDERS = 40;
/** The ids of server/world/accounts.ts. */
const WOMEN = [2, 5, 8, 12, 16, 21, 26, 31, 36];
/**
 * Colour and white sign, drawn in a 120 by 120 box. The position gives the file number, so a new
 * club belongs at the end.
 */
const CLUBS = [
  ['#e8501a', '<path d="M14 88 46 34l16 26 12-16 32 44z"/>'],
  ['#167f3d', '<path d="M60 18 34 58h14L28 88h26v14h12V88h26L72 58h14z"/>'],
  ['#2469da', '<path d="M68 14 30 68h24l-6 38 42-56H64z"/>'],
];
/** Name, photograph, the part that is cut out of it. */
const PHOTOS = [
  ['trail', 'picosdeeuropa', 'iw:iw*2/3'],
  ['peaks', 'picosdeeuropa', 'iw*0.6:iw*0.34:iw*0.2:0'],
  ['climb', 'picosdeeuropa', 'ih*0.8:ih'],
  ['meadow', 'aitzgorri', 'iw:iw*9/16'],
  ['wood', 'aitzgorri', 'ih*0.7:ih*0.7:0:ih*0.3'],
  ['ford', 'life', 'iw:iw*9/16'],
  ['stones', 'life', 'ih*0.8:ih'],
  ['sunset', 'sunset', 'iw:iw*9/16'],
];

const source = (name) => `${process.argv[2]}/${name}_by_Aitzol_Berasategi.jpg`;
/**
 * Returns what ffmpeg writes to stdout, as a Buffer, and throws if it fails, which stops the run.
 * The input, if given, goes to stdin.
 */
const ffmpeg = (args, input) => execSync(`ffmpeg -y -v error ${args}`, { input });
for (const folder of ['avatars', 'clubs', 'hls']) mkdirSync(`${OUT}/${folder}`, { recursive: true });

const photos = {};
for (const [name, photograph, crop] of PHOTOS) {
  const file = `${OUT}/${name}.jpg`;
  // A crop without offsets is centred. The height follows from the width, rounded to an even
  // number: ih*0.8:ih gives 1080 by 1350.
  ffmpeg(`-i ${source(photograph)} -vf crop=${crop},scale=1080:-2 -q:v 8 -map_metadata -1 ${file}`);
  const size = execSync(`ffprobe -v error -show_entries stream=width,height -of csv=p=0 ${file}`);
  const [width, height] = String(size).split(',').map(Number);
  // The hash function refuses sides over 100. A photo of 1080 by 1350 becomes 64 by 80, but one
  // much taller than 1.5 times its width would not fit.
  const small = [64, Math.round((64 * height) / width)];
  const pixels = ffmpeg(`-i ${file} -vf scale=${small.join(':')} -f rawvideo -pix_fmt rgba -`);
  photos[name] = {
    width,
    height,
    thumbhash: Buffer.from(rgbaToThumbHash(...small, pixels)).toString('base64'),
  };
}
writeFileSync(`${OUT}/photos.json`, JSON.stringify(photos));

/**
 * One still becomes 150 frames, 6 seconds at 25 a second, while the zoom grows from 1 to about 1.3
 * around the centre. Cropping to 9:16 first keeps the 540 by 960 frame from being stretched.
 */
const zoom = 'crop=ih*9/16:ih,zoompan=z=1+on/500:x=iw/2-iw/zoom/2:y=ih/2-ih/zoom/2:d=150:s=540x960:fps=25';
// The noise has no end of its own, so -t 6 stops it. A keyframe at least every 50 frames, or 2
// seconds, lets the HLS step below cut there without encoding again.
ffmpeg(
  `-i ${source('picosdeeuropa')} -f lavfi -i anoisesrc=c=brown:a=0.1 -vf "${zoom}" -t 6 -c:v libx264 -crf 32 -g 50 -pix_fmt yuv420p -c:a aac -b:a 32k -movflags +faststart ${OUT}/clip.mp4`,
);
ffmpeg(`-i ${OUT}/clip.mp4 -frames:v 1 -q:v 6 ${OUT}/clip.jpg`);
ffmpeg(`-i ${OUT}/clip.mp4 -c copy -hls_time 2 -hls_playlist_type vod ${OUT}/hls/clip.m3u8`);
ffmpeg(`-i ${OUT}/clip.mp4 -vf crop=iw:iw,scale=360:360 -t 4 -crf 30 -movflags +faststart ${OUT}/round.mp4`);
/**
 * The speech stays in memory as WAV and reaches the next ffmpeg call through stdin.
 */
const speech = execSync(
  `espeak-ng -v ru -s 150 --stdout 'Встречаемся в девять у заправки. После брода держитесь левее.'`,
);
ffmpeg(`-i - -c:a aac -b:a 32k -movflags +faststart ${OUT}/voice.m4a`, speech);

const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH ?? '/usr/bin/chromium' });
const page = await browser.newPage({ viewport: { width: 192, height: 192 } });
/**
 * Each call replaces the content of the one shared page, so calls must be awaited in turn. The
 * viewport sets the picture's size, 192 by 192.
 */
async function picture(svg, name) {
  await page.setContent(`<body style="margin:0">${svg}</body>`);
  await page.screenshot({ path: `${OUT}/${name}.jpg`, quality: 80 });
}
for (let id = 1; id <= RIDERS; id++) {
  const isWoman = WOMEN.includes(id);
  // The seed fixes the choice for each id, so a new run draws the same faces as long as these
  // lists stay the same.
  const avatar = createAvatar(peeps, {
    seed: `rider ${id}`,
    backgroundColor: ['b6e3f4', 'ffd5b8', 'c8e6c0', 'ddd0f5', 'ffe9a8'],
    skinColor: ['ffdbb4', 'edb98a'],
    face: ['smile', 'calm', 'driven', 'smileBig'],
    head: isWoman
      ? ['long', 'longBangs', 'bun', 'mediumStraight', 'mediumBangs']
      : ['short1', 'short2', 'short3', 'short4', 'short5', 'shaved2', 'hatBeanie', 'pomp'],
    facialHairProbability: isWoman ? 0 : 45,
    accessoriesProbability: 0,
    maskProbability: 0,
  });
  await picture(avatar.toString(), `avatars/${id}`);
}
for (const [i, [color, sign]] of CLUBS.entries()) {
  await picture(
    `<svg viewBox="0 0 120 120" style="display:block;background:${color}" fill="#fff">${sign}</svg>`,
    `clubs/${i + 1}`,
  );
}
await page.setContent(`<body style="font:16px Roboto,sans-serif;margin:60px"><h1>Регламент</h1><ol>
  <li>К старту допускаются участники в шлеме, мотоботах и защите спины.
  <li>Технический осмотр заканчивается за 30 минут до старта.
  <li>Пропуск контрольного пункта — штраф 10 минут.
  <li>Увидев упавшего, остановитесь и помогите: потерянное время вернут.</ol>`);
await page.pdf({ path: `${OUT}/regulation.pdf`, format: 'A4' });
// A browser left open would keep the script from ending.
await browser.close();
