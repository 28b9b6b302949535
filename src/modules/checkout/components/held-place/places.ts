import { linkedSignal, Signal } from '@angular/core';
import { Card } from '@/modules/profile/model/card';

export const isSameOption = (one: Card, other?: Card | null): boolean =>
  one === other || (!!one.cardId && one.cardId === other?.cardId);

/**
 * The options in the places where they first showed, since no row may move under a finger: one that is gone leaves
 * its place empty, and one that joins comes last. Another `list` starts anew.
 */
export function keepPlaces(options: () => readonly Card[], list: () => unknown): Signal<readonly Card[]> {
  return linkedSignal<{ options: readonly Card[]; list: unknown }, readonly Card[]>({
    source: () => ({ options: options(), list: list() }),
    computation: (now, previous) => {
      const before = previous && previous.source.list === now.list ? previous.value : [];
      return [
        ...before.map((place) => now.options.find((option) => isSameOption(option, place)) ?? place),
        ...now.options.filter((option) => !before.some((place) => isSameOption(option, place))),
      ];
    },
  });
}
