/** What customers read when neither the shop nor the network answers. */
export const NO_CONNECTION = '¿Tienes conexión de internet?';
