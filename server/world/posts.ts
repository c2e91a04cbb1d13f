type Row = { id: number; ownerId: number } & Record<string, unknown>;

export const newPosts = (): (Row & { uploads: number[] })[] => [];
export const newStories = (): (Row & { media: number })[] => [];
