import { lines } from '@/codes/lines';

/** Keys of the Mexican tax authority's catalog that are offered until the user searches. */
export const defaultProductKeys = lines(`
  10101500 Animales vivos de granja
  10101501 Gatos vivos
  10101502 Perros
  10101504 Visón
  10101505 Ratas
  10101506 Caballos
  10101507 Ovejas
  10101508 Cabras
  10101509 Asnos
  10101510 Ratones
  10101511 Cerdos
  10101512 Conejos
  10101513 Cobayas o conejillos de indias
  10101514 Primates
  10101515 Armadillos
  10101516 Ganado vacuno
  10101517 Camellos
  10101600 Pájaros y aves de corral vivos
  10101601 Pollos vivos
  10101602 Patos vivos
`).map((line) => ({ key: line.slice(0, 8), name: line.slice(9) }));
