import { describe, expect, it } from 'vitest';
import { ProductMapper } from './product';

describe('ProductMapper', () => {
  it('keeps the decimals of amounts, and which price is which', () => {
    const row = {
      articulo: '77',
      precio: 1234.5,
      preciosd: '2469.75',
      impuesto: 141.49,
      precio_siv: 1093.01,
    };
    expect(ProductMapper.convertResponseToModel(row)).toMatchObject({
      productCode: '77',
      price: 1234.5,
      realPrice: 2469.75,
      tax: 141.49,
      priceWithNoTax: 1093.01,
    });
  });

  it('fills what a row leaves out, also where it says so in blanks or with a word', () => {
    const blanks = { disponible: ' ', icono: ' ', icono_color: ' ', efecto: ' ', etiquetagrupo: 'null' };
    const product = ProductMapper.convertResponseToModel({ articulo: '77', espromo: 'S', ...blanks });
    expect(product).toMatchObject({
      price: 0,
      realPrice: 0,
      tax: 0,
      priceWithNoTax: 0,
      discountPercentage: 0,
      isAvailable: 'N',
      isPromo: 'S',
      availableUnits: null,
      maxQuantityToSell: null,
      isInstallmentAvailable: null,
      icon: '',
      iconColor: '#d41c3f',
      iconEffect: '',
      groupLabel: null,
    });
  });

  it('marks wish-list products whatever their rows say', () => {
    const rows = [{ articulo: '1', deseo: 'N' }];
    expect(ProductMapper.convertResponseListToProductsInWishListModel(rows)[0]?.isInWishList).toBe('S');
  });
});
