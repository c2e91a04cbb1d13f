/** The name of the region that holds a point; null at sea and abroad. */
export async function regionAt({ lat, lng }: { lat: number; lng: number }): Promise<string | null> {
  const { regionFromCoords } = await import('./outlines');
  return regionFromCoords(lat, lng);
}
