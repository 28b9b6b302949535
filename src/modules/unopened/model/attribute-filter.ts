/*
 * Turns the ticked details of the filter criteria into one string of ids and descriptions, each
 * closed by a dollar sign, and lists the orders that go with this search.
 */
import { FilterCriteria, FilterDetail } from '@/modules/listings/model/filter-criteria';

/** The orders of the search by attributes, whose codes are not those of the other listings. */
export const orderByChoices = [
  { description: 'Marca', code: 'MARCA' },
  { description: 'Precio: de más bajo a más alto', code: 'precioasc' },
  { description: 'Precio: de más alto a más bajo', code: 'preciodesc' },
  { description: 'Color', code: 'COLOR' },
  { description: 'Calificación (De 5 a 0)', code: 'CALIFICACION_DESC' },
  { description: 'Calificación (De 0 a 5)', code: 'CALIFICACION_ASC' },
] as const;

/**
 * Keeps the order of the criteria and of the details within them. When nothing is selected the
 * array is empty, and `attributeFilter` then gives ''.
 */
export const selectedValues = (criteria: FilterCriteria[]): FilterDetail[] =>
  criteria.flatMap(({ details }) => details.filter(({ selected }) => selected));

/** "12$Rojo$12$Azul$7$Grande$" */
export const attributeFilter = (criteria: FilterCriteria[]): string =>
  selectedValues(criteria)
    .map(({ id, description }) => `${id}$${description}$`)
    .join('');
