/** The entry with this index; without one, the test ends here. */
export function at<T>(list: ArrayLike<T>, index: number): T {
  const entry = list[index];
  if (entry === undefined) throw new Error(`There are ${list.length} entries, and none at ${index}`);
  return entry;
}
