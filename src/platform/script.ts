/** Adds an outside library to the page. With a digest, the browser runs exactly the file that it belongs to. */
export function loadScript(url: string, integrity = ''): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = url;
    script.async = true;
    if (integrity) {
      script.integrity = integrity;
      script.crossOrigin = 'anonymous';
    }
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject(new Error(`Not loaded: ${url}`));
    };
    document.head.append(script);
  });
}
