import { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';

export interface ControlState<T> {
  value?: T;
  invalid?: boolean;
  disabled?: boolean;
}

/** A control's state as a signal, so that an `OnPush` view follows changes that are made by code. */
export function controlState<T>(control: Signal<FormControl<T>>): Signal<ControlState<T>> {
  const states = toObservable(control).pipe(
    switchMap((control) =>
      control.events.pipe(
        startWith(undefined),
        map((): ControlState<T> => ({
          value: control.value,
          invalid: control.invalid && control.touched,
          disabled: control.disabled,
        })),
      ),
    ),
  );
  return toSignal(states, { initialValue: {} });
}
