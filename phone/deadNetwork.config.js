// The same, with a network that stays connected but dead for a while after each lost answer.
const lost = require('./lostAnswers.config');

module.exports = { ...lost, globals: { ...lost.globals, deadMs: 60_000 } };
