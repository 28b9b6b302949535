import { type Category, type Poster, categories, listed, sections } from '../catalogue';
import { WEB } from '../catalogue/data/shapes';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { productPage } from './product-page';
import { orBlank } from './rows';

const PAGE_KEYS = [
  'id_usuario',
  'token',
  'id_grupo',
  'grupo',
  'id_seccion',
  'seccion',
  'pagina',
  'registros',
] as const;

/** `isWanted` says which families of the group the request's section stands for. */
const groupProducts = (isWanted: (family: string, section: string) => boolean) =>
  get(PAGE_KEYS, (context) => {
    const { id_grupo, grupo, id_seccion, seccion } = context.query;
    if (grupo !== id_grupo || seccion !== id_seccion) throw new Refusal(400, 'the doubled keys differ');
    const found = listed.filter(
      ({ category, family }) => category.code === id_grupo && isWanted(family.code, id_seccion),
    );
    return productPage(found, context, ({ category, family }) => ({
      id_grupo: Number(category.code),
      id_seccion: Number(family.code),
    }));
  });

/** A template section of categories: its groups are categories, and their sections the families. */
export const homeGroups: Resources = {
  GrupoSeccion: get(['id_usuario', 'token', 'id_seccion'], ({ query }) => {
    const codes = sections.find(({ id }) => id === Number(query.id_seccion))?.categories ?? [];
    const groups = categories
      .filter(({ code }) => codes.includes(code))
      .map((group) => ({ id_grupo: Number(group.code), descripcion: group.name, imagen: pictureOf(group) }));
    return orBlank(groups, ['id_grupo', 'descripcion', 'imagen']);
  }),

  ConsultaSecXGrupo: get(['id_usuario', 'token', 'id_grupo'], ({ query }) => {
    const group = categories.find(({ code }) => code === query.id_grupo);
    if (!group) throw new Refusal(404, `there is no group "${query.id_grupo}"`);
    return group.families.map(({ code, name }) => ({
      id_seccion: Number(code),
      descripcion: name,
      imagen: pictureOf(group),
    }));
  }),

  // Here, `id_seccion` is a tab of the home, so the products come from the whole group.
  ConsultaArtsXGrupoSecIni: groupProducts(() => true),
  // Here, `id_seccion` lists families of the group.
  ConsultaArtsXGrupoSecPag: groupProducts((family, section) => section.split(',').includes(family)),
};

/** The app writes the name of a group under its picture. */
const PICTURES: Record<string, Pick<Poster, 'headline' | 'width' | 'height'>> = {
  '14': { headline: 'Para estrenar esta semana' },
  '15': { headline: 'Un rato para consentirse', ...WEB },
};

const pictureOf = ({ code, icon, colour }: Category): string =>
  posterPicture({ icons: [icon], colour, ...PICTURES[code] });
