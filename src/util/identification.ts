import { AppConfig } from '@/config/config';
import { masks, withoutSeparators } from './masks';
import { MessageKey } from './texts';

export interface IdentificationType {
  /** As the shop sends and expects it. */
  code: string;
  label: string;
  mask?: string;
  hint?: string;
  /** The format of the number without its dashes, and the key of the text that refuses any other. */
  format?: { accepts: (number: string) => boolean; message: MessageKey };
}

const { app } = AppConfig;

/** In the order in which forms offer them. Passports and other documents are free text. */
export const identificationTypes: readonly IdentificationType[] = [
  {
    code: app.idTypePerson,
    label: 'CÉDULA DE IDENTIDAD',
    // Some write it with a zero in front, which would push out the last digit.
    mask: '1-0000-0000',
    hint: 'El Formato válido es: #-####-####',
    format: { accepts: (number) => app.idTypePersonRegEx.test(number), message: 'messages.enterValidCNA' },
  },
  {
    code: app.idTypeLegal,
    label: 'CÉDULA JURÍDICA',
    // With a zero in front it is a person's, whose name the register would give.
    mask: '1-000-000000',
    hint: 'El Formato válido es: #-###-######',
    format: { accepts: (number) => app.idTypeLegalRegEx.test(number), message: 'messages.enterValidCJU' },
  },
  { code: app.idTypePassport, label: 'PASAPORTE' },
  {
    code: app.idTypeResident,
    label: 'CÉDULA DE RESIDENCIA',
    mask: masks.digits(app.idTypeResidentMaxLen),
    hint: 'El Formato válido es: ################',
    format: {
      accepts: (number) =>
        (number.length > app.idTypeResidentMaxLen
          ? app.idTypeResidentMaxRegEx
          : app.idTypeResidentMinRegEx
        ).test(number),
      message: 'messages.enterValidRES',
    },
  },
  { code: app.idTypeOther, label: 'OTROS' },
];

/** With which a form begins, and what a record without a type stands for. */
export const usualType: string = app.idTypePerson;

/** For the forms in which a residence card may have as many digits as its hint shows. */
export const typesWithLongResidence = identificationTypes.map((type) =>
  type.code === app.idTypeResident ? { ...type, mask: masks.digits(16) } : type,
);

export const identificationType = (code: string | null | undefined): IdentificationType | undefined =>
  identificationTypes.find((type) => type.code === code);

/**
 * As the civil register has it: some records hold separators, and a zero in front of an identity card's nine digits. Two
 * numbers that differ only in these are the same.
 */
export const registeredNumber = (identification: string | null | undefined): string =>
  withoutSeparators(identification).replace(/^0(?=\d{9}$)/, '');
