/**
 * Returns a function that a screen calls at the start of each request, to recognise outdated responses:
 *
 *     const startRequest = trackRequests(); // once for the screen
 *     const isLatest = startRequest();
 *     const rows = await fetchRows();
 *     if (!isLatest()) return; // the user has searched for something else meanwhile
 */
export function trackRequests(): () => () => boolean {
  let latestRequest = 0;
  return () => {
    const request = ++latestRequest;
    return () => request === latestRequest;
  };
}
