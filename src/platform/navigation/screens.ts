import { InjectionToken, InputSignalWithTransform, Type } from '@angular/core';
import type { Overlay } from './overlay';

/** Every screen by its name. The app fills it with the tables that the areas declare in their `screens.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Screens {}

export type ScreenName = keyof Screens;

/** What a screen cannot be shown without. */
export type Need = 'parameters' | 'customer' | 'purchase';

export interface Screen<Params = unknown, Result = unknown> {
  load: () => Promise<Type<unknown>>;
  needs?: readonly Need[];
  /** The screen's part of an address, where it departs from the rule of `segmentOf`. */
  segment?: string;
  /** False where only the app may open the screen: its address leads to the home. */
  byAddress?: false;
  /** Inputs that this name always sets, for a component that is registered under several names. */
  preset?: object;
  /** Never set: it only carries the types. */
  types?: { params: Params; result: Result };
}

export type ParamsOf<N extends ScreenName> = NonNullable<Screens[N]['types']>['params'];
export type ResultOf<N extends ScreenName> = NonNullable<Screens[N]['types']>['result'];

/** TypeScript lets any property into an empty type. */
export type Exact<Params> = keyof Params extends never ? Record<string, never> : Params;

/** A screen with its parameters, as a value. They may be left out where it requires none. */
export type ScreenRef = {
  [N in ScreenName]: Partial<ParamsOf<N>> extends ParamsOf<N>
    ? { screen: N; params?: Exact<ParamsOf<N>> }
    : { screen: N; params: ParamsOf<N> };
}[ScreenName];

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the type is invariant, so `unknown` matches nothing
type Input<Written = any> = InputSignalWithTransform<any, Written>;

type Inputs<C> = {
  [K in keyof C as C[K] extends Input ? K : never]: C[K] extends Input<infer Written> ? Written : never;
};

/** A flag may be left out, and so may an input that accepts `undefined`. */
type RequiredKeys<I> = {
  [K in keyof I]: undefined extends I[K] ? never : I[K] extends boolean ? never : K;
}[keyof I];

type Params<C, Preset extends PropertyKey, I = Omit<Inputs<C>, Preset>> = Partial<I> &
  Pick<I, RequiredKeys<I>>;

type Result<C> = C extends { overlay: Overlay<infer R> } ? R : never;

type Options<C, Preset extends keyof Inputs<C>> = Pick<Screen, 'needs' | 'segment' | 'byAddress'> & {
  preset?: Pick<Inputs<C>, Preset>;
};

/** A screen with a required input has to say so: its address alone cannot open it. */
type Declaration<C, Preset extends keyof Inputs<C>> =
  object extends Params<C, Preset>
    ? [options?: Options<C, Preset>]
    : [options: Options<C, Preset> & { needs: readonly ['parameters', ...Need[]] }];

/** Declares a screen. Its parameters are its component's inputs, its result that of its `overlay`. */
export function screen<C, Preset extends keyof Inputs<C> = never>(
  load: () => Promise<Type<C>>,
  ...[options]: Declaration<C, Preset>
): Screen<Params<C, Preset>, Result<C>> {
  return { load, ...options };
}

export const SCREENS = new InjectionToken<Readonly<Record<ScreenName, Screen>>>('screens');

/** Whether a need is met at the moment. */
export const SCREEN_NEEDS = new InjectionToken<Record<Exclude<Need, 'parameters'>, () => boolean>>('needs');

/** `EditProfileFEPage` is found under "edit-profile-fe". */
export function segmentOf(name: string, screen: Screen): string {
  return (
    screen.segment ??
    name
      .replace(/Page$/, '')
      .replace(/([a-z0-9])([A-Z])/g, '$1-$2')
      .toLowerCase()
  );
}
