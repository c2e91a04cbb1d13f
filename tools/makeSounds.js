// Makes the chat's two cues: node tools/makeSounds.js. Run it after a change of the notes, and commit the files.
const { Buffer } = require('node:buffer');
const { writeFileSync } = require('node:fs');
const { join } = require('node:path');

const RATE = 22050;
const FOLDER = join(__dirname, '../assets/sounds');

// Each note: when it begins and how long it rings (seconds), its pitch at both ends (Hz), its loudness.
const CUES = {
  // A drop that leaves: one short note that slides up.
  'chat-out.wav': [{ at: 0, rings: 0.13, from: 520, to: 880, loud: 0.42 }],
  // A knock that arrives: two soft notes, the second a fourth higher.
  'chat-in.wav': [
    { at: 0, rings: 0.16, from: 660, to: 660, loud: 0.36 },
    { at: 0.085, rings: 0.24, from: 880, to: 880, loud: 0.4 },
  ],
};

function sampleOf({ at, rings, from, to, loud }, time) {
  const t = time - at;
  if (t < 0 || t > rings) return 0;
  const phase = 2 * Math.PI * (from * t + ((to - from) * t * t) / (2 * rings));
  const attack = Math.min(1, t / 0.006); // a note that starts at full strength clicks
  const decay = (1 - t / rings) ** 2;
  return loud * attack * decay * (Math.sin(phase) + 0.18 * Math.sin(2 * phase));
}

function wav(notes) {
  const count = Math.ceil(RATE * Math.max(...notes.map(({ at, rings }) => at + rings)));
  const file = Buffer.alloc(44 + count * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + count * 2, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20); // plain samples
  file.writeUInt16LE(1, 22); // one channel
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(count * 2, 40);
  for (let i = 0; i < count; i++) {
    const level = notes.reduce((sum, note) => sum + sampleOf(note, i / RATE), 0);
    file.writeInt16LE(Math.round(Math.max(-1, Math.min(1, level)) * 32767), 44 + i * 2);
  }
  return file;
}

for (const [name, notes] of Object.entries(CUES)) writeFileSync(join(FOLDER, name), wav(notes));
