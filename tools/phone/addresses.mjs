const isLocal = (address) => /\blocalhost\b/.test(address);
const isSafe = (address) => address.startsWith('https://') && URL.canParse(address);

/**
 * What is wrong with a real shop's addresses, and with which. The app could not tell: one that it cannot read keeps it at
 * its start picture, and without the right origin it waits for a bank's page for ever.
 */
export function addressFaults(settings, local) {
  // The local shop has no analytics, and so no address for them.
  const isAddress = (name) => name.endsWith('Url') || String(local[name]).startsWith('http');
  const having = (isAtFault) =>
    Object.keys(settings).filter((name) => isAddress(name) && isAtFault(settings[name], name));
  return {
    'A phone cannot reach the local shop. These settings still lead there': having(isLocal),
    'A phone needs whole addresses that begin with "https://". These settings have others': having(
      (address, name) => address !== local[name] && !isLocal(address) && !isSafe(address),
    ),
    'An origin is "https://", a host and perhaps a port, without a path or a "/" at the end. These settings have more':
      having(
        (address, name) => name.endsWith('Origin') && isSafe(address) && address !== new URL(address).origin,
      ),
  };
}
