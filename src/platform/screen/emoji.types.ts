/** Shows every emoji in its colours. */
export type ColourEmoji = () => void;
