/*
 * Describes the grocery category as a tree of families and subfamilies ending in text rows of
 * icon, price and name. General facts stand at the top and exceptions lower down, which matters
 * most for tax, where the category's rate is restated by some families and some subfamilies.
 * Origin works the same way: the category says Costa Rica, while the pantry and the snacks list
 * three countries. To learn what holds for a product, look at its subfamily first, then its
 * family, then the category. Moving a subfamily to another family can therefore change its tax,
 * brands and storage advice without touching its rows.
 */
import type { CategoryTable } from '../tables';

/**
 * Tax starts at 1 and is restated as 0 for fruit and vegetables and as 13 for snacks, for oils and
 * sauces, and for pastries; the last two sit inside families that state no rate. In sizes, a comma
 * with a space parts entries and a comma without one is a decimal: '900 g, 1,8 kg x1.9, 5 kg x5'
 * holds three sizes. Read as multipliers, these take rice at 1150 to 2185 and 5750. A factor can
 * be below one, as x0.6 for a 500 g tray, and can give a fraction: 5490 at x1.95 is 10705.5.
 */
export const supermarket: CategoryTable = {
  name: 'Supermercado',
  icon: 'shopping-cart',
  colour: '#e2f0c9',
  supermarket: true,
  taxPercent: 1,
  specs: { 'Empaque reciclable': 'Sí, No', 'País de origen': 'Costa Rica' },
  families: [
    {
      name: 'Despensa',
      brands: 'La Yunta, Don Evaristo, Doña Chayo, Milpa Tierna',
      pitch: ['Para la comida de todos los días.', 'Con el sabor de siempre.'],
      specs: {
        'País de origen': 'Costa Rica, Nicaragua, Guatemala',
        Conservación: 'Lugar fresco y seco',
        Vencimiento: '8 meses, 12 meses, 18 meses',
      },
      subfamilies: [
        {
          name: 'Arroz y granos',
          specs: { 'Libre de gluten': 'Sí' },
          sizes: '900 g, 1,8 kg x1.9, 5 kg x5',
          sizeIs: 'Peso',
          count: 14,
          items: `
            bag/rice-ball 1150 Arroz 95 % grano entero
            bag/cooked-rice 1290 Arroz precocido
            bag/sheaf-of-rice 1890 Arroz integral
            bag/beans 1350 Frijoles negros
            bag/beans 1390 Frijoles rojos
            bag/pot-of-food 1250 Lentejas`,
        },
        {
          name: 'Pastas y harinas',
          sizes: '250 g, 500 g x1.8',
          sizeIs: 'Peso',
          items: `
            box/spaghetti 590 Espagueti
            bag/spiral-shell 590 Caracolitos
            bag/ear-of-corn 450 Harina de maíz
            bag/bread 390 Harina de trigo
            box/pancakes 1250 Mezcla para panqueques`,
        },
        {
          name: 'Aceites y salsas',
          taxPercent: 13,
          items: `
            bottle/avocado 5900 Aceite de aguacate de 500 ml
            bottle/sunflower 2450 Aceite de girasol de 1 L
            bottle/cut-of-meat 1850 Salsa inglesa
            bottle/tomato 950 Salsa de tomate
            jar/hot-pepper 1650 Chilera en vinagre
            bottle/garlic 1450 Aderezo de ajo y culantro`,
        },
        {
          name: 'Enlatados y sopas',
          items: `
            can/fish 1190 Atún en agua
            can/hot-pepper 1290 Atún en aceite con chile
            can/ear-of-corn 890 Maíz dulce en lata
            cup/steaming-bowl 490 Sopa de pollo instantánea
            cup/shrimp 490 Sopa de mariscos instantánea
            can/beans 990 Frijoles molidos`,
        },
        {
          name: 'Azúcar, sal y miel',
          items: `
            salt 450 Sal yodada de 500 g
            honey-pot 3900 Miel de abeja pura
            bag/cupcake 1290 Azúcar blanca de 2 kg
            panela 1590 Tapa de dulce
            bag/hot-beverage 990 Azúcar morena de 1 kg`,
        },
      ],
    },
    {
      name: 'Frutas y verduras',
      brands: 'Finca Las Nubes, Huerta Turrú',
      taxPercent: 0,
      pitch: ['De la cosecha de esta semana, de fincas del país.'],
      specs: { Cultivo: 'Convencional, Orgánico', Conservación: 'Lugar fresco' },
      subfamilies: [
        {
          name: 'Frutas',
          specs: { Región: 'Según la cosecha' },
          sizes: '1 kg, bandeja de 500 g x0.6',
          sizeIs: 'Presentación',
          count: 20,
          items: `
            banana 690 Banano criollo
            pineapple 690 Piña dorada
            mango 1590 Mango Tommy
            watermelon 890 Sandía sin semilla
            strawberry 2490 Fresas de altura
            tangerine 890 Naranja de jugo
            green-apple 1890 Manzana criolla
            lime 1290 Limón mesino
            melon 950 Melón dulce
            avocado 2490 Aguacate Hass`,
        },
        {
          name: 'Verduras',
          specs: { Región: 'Zarcero, Cartago' },
          sizes: '1 kg, bandeja de 500 g x0.6',
          sizeIs: 'Presentación',
          count: 20,
          items: `
            tomato 1290 Tomate de ensalada
            potato 1150 Papa blanca
            carrot 790 Zanahoria
            onion 1190 Cebolla seca
            broccoli 1490 Brócoli
            bell-pepper 1890 Chile dulce
            cucumber 850 Pepino
            garlic 3490 Ajo criollo
            leafy-green 990 Lechuga americana
            ear-of-corn 1390 Elote tierno`,
        },
      ],
    },
    {
      name: 'Lácteos y huevos',
      brands: 'Turrubal, Corral Alegre, Potrero Alto',
      pitch: ['De fincas de la zona alta.'],
      specs: { Conservación: 'Refrigerar entre 2 °C y 5 °C' },
      subfamilies: [
        {
          name: 'Leche y natilla',
          items: `
            carton/cow-face 890 Leche semidescremada de 1 L
            carton/glass-of-milk 950 Leche deslactosada de 1 L
            cup/cow-face 1290 Natilla casera
            carton/chocolate-bar 450 Leche con chocolate
            cup/strawberry 650 Yogur de fresa
            cup/blueberries 1890 Yogur griego con arándanos`,
        },
        {
          name: 'Quesos, mantequilla y huevos',
          items: `
            fresh-cheese 2490 Queso tipo Turrialba
            cheese-wedge 3290 Queso semiduro
            bag/cheese-wedge 2890 Queso rallado para gratinar
            butter 1690 Mantequilla con sal
            box/egg 2490 Huevos grandes, 15 unidades
            box/egg 4590 Huevos de gallina libre, 30 unidades`,
        },
      ],
    },
    {
      name: 'Carnes y mariscos',
      brands: 'Potrero Alto, Mar Adentro, Granja El Higuerón',
      pitch: ['En empaque al vacío, para cocinar hoy mismo.'],
      specs: { Conservación: 'Refrigerar', Empaque: 'Al vacío' },
      subfamilies: [
        {
          name: 'Res, cerdo y pollo',
          brands: 'Potrero Alto, Granja El Higuerón',
          sizes: '500 g, 1 kg x1.95',
          sizeIs: 'Peso',
          items: `
            cut-of-meat 5490 Lomito de res
            meat-on-bone 2490 Costilla de cerdo
            poultry-leg 1590 Muslos de pollo
            ground-meat 2290 Carne molida especial
            bacon 2890 Tocineta ahumada
            hot-dog 1890 Salchichas para hot dog`,
        },
        {
          name: 'Pescados y mariscos',
          brands: 'Mar Adentro, Puerto Sereno, Marea Baja',
          sizes: '500 g, 1 kg x1.95',
          sizeIs: 'Peso',
          items: `
            fish 3490 Filete de tilapia
            fish 4290 Filete de corvina
            shrimp 7990 Camarón jumbo pelado
            squid 3890 Anillos de calamar`,
        },
      ],
    },
    {
      name: 'Panadería y tortillas',
      brands: 'Casa de Tata, Milpa Tierna, Horno del Barrio',
      pitch: ['Del día y sin preservantes.'],
      specs: { Vencimiento: '3 días, 5 días', Alérgenos: 'Gluten o sus trazas' },
      subfamilies: [
        {
          name: 'Pan y tortillas',
          items: `
            bread 1690 Pan cuadrado integral
            baguette-bread 990 Baguette rústica
            flatbread 950 Tortillas de maíz, 20 unidades
            flatbread 1290 Tortillas de harina, 10 unidades
            bagel 1990 Bagels de ajonjolí
            croissant 2490 Croissants de mantequilla`,
        },
        {
          name: 'Repostería',
          brands: 'Casa de Tata, Horno del Barrio, La Cuchara Dulce',
          taxPercent: 13,
          items: `
            birthday-cake 14900 Queque de cumpleaños
            shortcake 1890 Porción de tres leches
            doughnut 790 Dona glaseada
            cupcake 990 Quequito de fresa
            pie 8900 Pie de piña
            custard 1290 Flan de coco`,
        },
      ],
    },
    {
      name: 'Snacks y dulces',
      taxPercent: 13,
      brands: 'Volcán Dulce, El Trapiche Viejo, Crujitico',
      pitch: ['Para el café, el recreo o la mejenga del domingo.'],
      specs: {
        'País de origen': 'Costa Rica, Nicaragua, Guatemala',
        Vencimiento: '4 meses, 6 meses, 9 meses',
        Alérgenos: 'Leche y maní o sus trazas',
      },
      subfamilies: [
        {
          name: 'Chocolates y confites',
          items: `
            chocolate-bar 1290 Chocolate con 70 % de cacao
            chocolate-bar 990 Chocolate con leche y maní
            candy 690 Confites de tamarindo
            lollipop 1490 Chupetas surtidas, 24 unidades
            coconut 1190 Cajeta de coco
            bag/strawberry 890 Gomitas de fresa`,
        },
        {
          name: 'Galletas y boquitas',
          items: `
            cookie 950 Galletas de avena
            pretzel 1190 Pretzels salados
            popcorn 890 Palomitas de mantequilla
            bag/potato 1290 Papas tostadas con limón
            bag/banana 1190 Plátanos tostados
            bag/peanuts 1390 Maní con chile y limón
            bag/chestnut 3490 Marañón tostado`,
        },
      ],
    },
  ],
};
