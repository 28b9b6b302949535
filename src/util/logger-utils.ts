import { clean } from './clean';

const DEBUG = 'debug';
const PRODUCTION = 'production';
const KEPT_CALLS = 200;

const silent: (caller: object, message: unknown) => void = () => undefined;

export const LoggerUtils = {
  DEBUG,
  PRODUCTION,
  loggerMode: DEBUG,
  wsLogger: [] as string[],

  isDebugEnable: (): boolean => LoggerUtils.loggerMode === DEBUG,

  log: silent,
  logWithSpaceSeparator: silent,
  logWithDashSeparator: silent,
  logWithLineSeparator: silent,
  logWS: silent,
  logWSResult: silent,
  logError: silent,

  logWSCall(kind: string, url: string, _retries: number, timeout: number, start: Date, end: Date): void {
    const took = end.getTime() - start.getTime();
    const line = `[${new Date().toLocaleString()}] ${kind} [${took}ms] ${clean(url)}: [TO:${timeout} ] `;
    LoggerUtils.wsLogger.push(line);
    LoggerUtils.wsLogger.splice(0, LoggerUtils.wsLogger.length - KEPT_CALLS);
    console.log(`[WS Call] ${line}`);
  },
};
