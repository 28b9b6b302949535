export const NetUtils = {
  isOnline: (): boolean => navigator.onLine,
  isOffline: (): boolean => !NetUtils.isOnline(),
};
