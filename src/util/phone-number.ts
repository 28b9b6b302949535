import type { MaskitoOptions } from '@maskito/core';
import { digitsOf, masks, patternOf } from './masks';

const LENGTH = 8;
const typedLocal = patternOf(masks.phone);
const typedAbroad = /^[+\d\s().-]*$/;

/** "+506 8888 7777" as "8888-7777". A number of another country stays as it is. */
export function withoutCountryCode(phone: string | null | undefined): string {
  const [, first, second] = /^(?:00)?506(\d{4})(\d{4})$/.exec(digitsOf(phone ?? '')) ?? [];
  return first ? `${first}-${second}` : (phone ?? '');
}

/** Never cuts a longer number to eight digits: they would be a stranger's. */
export const phoneMask: MaskitoOptions = {
  mask: ({ value }) =>
    /^\s*(\+|00)/.test(value) || digitsOf(value).length > LENGTH ? typedAbroad : typedLocal,
  preprocessors: [
    // A digit too many is not taken, unless the number has begun with its country code.
    ({ elementState, data }) => {
      const { value, selection } = elementState;
      const isComplete = selection[0] === selection[1] && /^(?!506)\d{4}-\d{4}$/.test(value);
      return { elementState, data: isComplete && /^\d$/.test(data) ? '' : data };
    },
  ],
  postprocessors: [
    ({ value, selection }) => {
      const local = withoutCountryCode(value);
      return { value: local, selection: local === value ? selection : [local.length, local.length] };
    },
  ],
};
