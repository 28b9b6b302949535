export const NetUtils = {
  isOffline: (): boolean => !navigator.onLine,
};
