/*
 * Describes the technology category as nested data, from a shared warranty and origin down to rows
 * of icon, price and name. Rows here are often generic, such as 'Celular', and the subfamily
 * around them supplies model lines, sizes and colours in separate lists. A few rows can thus stand
 * for many combinations: two phones with two sizes and three colours already give twelve, before
 * the model lines are considered. Where a product has one fixed form, as with chargers and
 * printers, the row's own name carries the detail instead. The type-only import is erased, so
 * loading the module just builds this object.
 */
import type { CategoryTable } from '../tables';

/**
 * The prefix is text because the number 01 would lose its zero. In one pitch, \n makes real line
 * breaks, so its list needs both the blank line and the dashes. 'y' joins memory and disk in '8 GB
 * y 512 GB' because a comma and space would split them into two sizes. Read as multipliers, size
 * factors take a 109900 television from 32 inches to 164850, 252770 and 373660 at x1.5, x2.3 and
 * x3.4. USB sticks instead have a priced row per capacity. Count is independent of the rows: 9
 * beside two phones, 4 beside four console rows.
 */
export const technology: CategoryTable = {
  name: 'Tecnología',
  prefix: '01',
  icon: 'laptop',
  colour: '#cfe4f7',
  brands: 'Orvanta, Kelvix, Tukanor, Pixarel, Quentel',
  specs: { Garantía: '12 meses, 18 meses, 24 meses', 'País de origen': 'China, México, Vietnam' },
  external: true,
  families: [
    {
      name: 'Celulares y tabletas',
      pitch: [
        'Con batería para todo el día y cámara que responde también de noche.',
        'De poco peso y gran velocidad.\n\nIncluye:\n- Cargador y cable\n- Protector de pantalla\n- Garantía en Costa Rica',
      ],
      subfamilies: [
        {
          name: 'Celulares',
          count: 9,
          lines: 'Aura 5, Zafiro X, Trópico 20, Prisma One, Q12, Aura 5 Pro, Zafiro Lite, Trópico Max',
          sizes: '128 GB, 256 GB x1.15',
          sizeIs: 'Almacenamiento',
          variants: { Color: 'negro, azul, verde' },
          specs: {
            Pantalla: '6,1 pulgadas, 6,5 pulgadas, 6,7 pulgadas',
            Batería: '4500 mAh, 5000 mAh, 5200 mAh',
            Cámara: '50 MP, 64 MP, 108 MP',
            'Memoria RAM': '6 GB, 8 GB, 12 GB',
            Red: '4G, 5G',
          },
          items: `
            mobile-phone 94900 Celular
            mobile-phone 219900 Celular 5G`,
        },
        {
          name: 'Tabletas',
          count: 8,
          lines: 'Tab 10, Lienzo 11, Vista 8, Nota Mini, Lienzo Kids',
          sizes: '64 GB, 128 GB x1.2',
          sizeIs: 'Almacenamiento',
          specs: { Resolución: 'HD, Full HD, QHD', Batería: '6000 mAh, 8000 mAh' },
          items: `
            tablet 84900 Tableta
            tablet 139900 Tableta con lápiz`,
        },
        {
          name: 'Relojes inteligentes',
          pitch: ['Para contar pasos, medir el sueño y no perder una llamada.'],
          lines: 'Pulso 3, Ritmo, Cumbre GPS, Pulso Fit',
          variants: { Color: 'negro, rosado' },
          count: 5,
          specs: { 'Resistencia al agua': '5 ATM, IP68', Batería: '7 días, 14 días' },
          items: `
            watch 34900 Reloj inteligente
            fitness-band 19900 Pulsera de actividad`,
        },
        {
          name: 'Accesorios para celular',
          pitch: ['Para sacarle más provecho al celular.'],
          sizes: '',
          specs: { Uso: 'Diario', Empaque: 'Sin plástico' },
          items: `
            battery 12900 Batería portátil de 10000 mAh
            battery 19900 Batería portátil de 20000 mAh
            electric-plug 8900 Cargador rápido de 25 W
            electric-plug 14900 Cargador doble de 45 W
            phone-case 5900 Estuche transparente antigolpes
            tripod 9900 Trípode con control remoto
            cable 4500 Cable USB-C trenzado de 2 m
            phone-mount 7900 Soporte magnético para carro`,
        },
      ],
    },
    {
      name: 'Computación',
      pitch: [
        'Para estudiar, trabajar y ver series sin esperas.',
        'Con soporte en el país y repuestos disponibles.',
      ],
      subfamilies: [
        {
          name: 'Computadoras portátiles',
          lines: 'Vela 14, Taller 15, Nube 13, Cuaderno 14, Ruta 14, Vela 16 Pro',
          sizes: '8 GB y 512 GB, 16 GB y 1 TB x1.3',
          sizeIs: 'Memoria y disco',
          specs: {
            Procesador: '4 núcleos, 8 núcleos, 10 núcleos',
            Resolución: 'Full HD, QHD, 4K',
            Peso: '1,2 kg, 1,5 kg, 1,8 kg',
            Teclado: 'Español latinoamericano',
          },
          items: `
            laptop 329900 Computadora portátil
            laptop 549900 Computadora portátil para diseño`,
        },
        {
          name: 'Monitores y escritorio',
          sizes: '24 pulgadas, 27 pulgadas x1.35, 32 pulgadas x1.8',
          sizeIs: 'Pantalla',
          specs: { Resolución: 'Full HD, QHD, 4K', 'Tasa de refresco': '75 Hz, 100 Hz, 165 Hz' },
          items: `
            monitor 89900 Monitor
            monitor 129900 Monitor curvo
            desktop-computer 399900 Computadora todo en uno`,
        },
        {
          name: 'Periféricos',
          pitch: ['Para un escritorio más cómodo.'],
          specs: { Conexión: 'Puerto USB', Compatibilidad: 'Todo sistema operativo' },
          items: `
            keyboard 14900 Teclado en español
            keyboard 39900 Teclado mecánico retroiluminado
            computer-mouse 6900 Mouse inalámbrico
            computer-mouse 16900 Mouse ergonómico vertical
            trackball 24900 Mouse de bola
            webcam 21900 Cámara web Full HD
            studio-microphone 32900 Micrófono de escritorio`,
        },
        {
          name: 'Impresión y almacenamiento',
          pitch: ['Para que el trabajo no se detenga.'],
          specs: { Uso: 'Casa y oficina', Empaque: 'Sin plástico' },
          items: `
            printer 64900 Impresora multifuncional
            printer 129900 Impresora de tinta continua
            bottle/fountain-pen 8900 Botella de tinta negra
            bottle/artist-palette 8900 Botella de tinta de color
            usb-stick 6900 Memoria USB de 64 GB
            usb-stick 12900 Memoria USB de 128 GB
            hard-disk 44900 Disco externo de 1 TB
            router 28900 Router Wi-Fi 6`,
        },
      ],
    },
    {
      name: 'Televisores y audio',
      brands: 'Orvanta, Kelvix, Sonarix, Pixarel',
      pitch: ['Con imagen viva y sonido que llena la sala.', 'De instalación fácil, con control en español.'],
      subfamilies: [
        {
          name: 'Televisores',
          sizes: '32 pulgadas, 43 pulgadas x1.5, 55 pulgadas x2.3, 65 pulgadas x3.4',
          sizeIs: 'Pantalla',
          count: 14,
          specs: {
            Resolución: '4K',
            'Puertos HDMI': '2, 3, 4',
            Sintonizador: 'ISDB-Tb',
            'Consumo en espera': '0,5 W',
          },
          items: `
            television 109900 Televisor LED inteligente
            television 179900 Televisor QLED inteligente`,
        },
        {
          name: 'Audífonos',
          pitch: ['Para oír su música sin molestar a nadie.'],
          lines: 'Eco, Silencio 2, Brisa, Bajo Uno, Eco Pro, Silencio Max',
          variants: { Color: 'negro, blanco, azul' },
          count: 5,
          specs: { Conexión: 'Bluetooth 5.2, Bluetooth 5.3', Autonomía: '20 horas, 30 horas, 40 horas' },
          items: `
            headphone 24900 Audífonos inalámbricos
            headphone 59900 Audífonos con cancelación de ruido`,
        },
        {
          name: 'Parlantes y micrófonos',
          pitch: ['Para ponerle música a cualquier reunión.'],
          lines: 'Cala, Fiesta 300, Patio, Escena, Cala Mini, Fiesta 600',
          specs: { Autonomía: '8 horas, 12 horas', Conexión: 'Bluetooth 5.3' },
          items: `
            speaker 29900 Parlante portátil
            speaker 89900 Torre de sonido
            radio 18900 Radio AM/FM recargable
            microphone 14900 Micrófono inalámbrico`,
        },
      ],
    },
    {
      name: 'Videojuegos y fotografía',
      brands: 'Tukanor, Pixarel, Quentel',
      pitch: ['Para las tardes de lluvia y los fines de semana largos.'],
      subfamilies: [
        {
          name: 'Consolas y controles',
          specs: { Conexión: 'Inalámbrica, USB-C', Manual: 'En español' },
          variants: { Color: 'negro, blanco, rojo' },
          count: 4,
          items: `
            games-console 269900 Consola con dos controles
            video-game 29900 Control inalámbrico
            joystick 44900 Palanca para simuladores
            goggles 189900 Visor de realidad virtual`,
        },
        {
          name: 'Cámaras',
          pitch: ['Con imagen nítida de día y de noche.'],
          lines: 'Mirador Zoom, Retrato, Sendero, Portón',
          specs: { Sensor: '20 MP, 24 MP, 32 MP', Video: 'Full HD, 4K' },
          items: `
            camera 219900 Cámara compacta
            camera-with-flash 64900 Cámara con flash
            action-camera 89900 Cámara de acción
            webcam 34900 Cámara de seguridad Wi-Fi`,
        },
      ],
    },
  ],
};
