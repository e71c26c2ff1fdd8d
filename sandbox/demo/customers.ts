/*
 * Keeps each country's customers as short texts and turns them into parties, from which contacts
 * are made. A line has the name, a slash between two spaces, and the identification, with its type
 * first if there is one. The texts are parsed again on each call of `customersOf`, so a caller
 * gets new objects that it can change without affecting others.
 */
import { lines } from '@/codes/lines';
import type { CountryVersion } from '@/core/company';
import { normalizeForSearch } from '@/i18n/text';

/**
 * The customers here and the sample parties in `contacts.ts` share this form, so `demoContacts`
 * can treat both alike.
 */
export interface Party {
  /** A company's name, or a person's first name, second name, first surname and second surname. */
  names: string[];
  email: string;
  /**
   * Empty if the country's identifications have no types, as in Chile or Mexico.
   */
  identificationType: string;
  identificationNumber: string;
  /**
   * Tells how to read `names`, and the country templates also choose values such as the regime by
   * it.
   */
  isCompany: boolean;
}

interface Customers {
  people: string;
  companies: string;
}

/** Customers of each country, with their identification and its type, if the country has types. */
const customers: Record<CountryVersion, Customers> = {
  colombia: {
    people: `
      Valeria Ospina Gil / CC 1037612045
      Jorge Zuluaga Henao / CC 71384920
      Natalia Quiceno / CC 43917265`,
    companies: `
      Restaurante El Samán / NIT 901245873
      Colegio Los Arrayanes / NIT 811340962`,
  },
  peru: {
    people: `
      Milagros Huamaní Rojas / DNI 45120867
      César Inga Salas / DNI 09873415
      Killa Mamani / DNI 70341528`,
    companies: `
      Pollería El Algarrobo / RUC 20603481276
      Hospedaje Inti Tambo / RUC 20557190342`,
  },
  mexico: {
    people: `
      Guadalupe Hernández Mora / HEMG880923QW1
      Alejandro Salgado Ruiz / SARA900214KT3
      Citlali Juárez Paz / JUPC950611L58`,
    companies: `
      Fonda La Comadre / FCO150318TR6
      Constructora Tepozán / CTE110927MK4`,
  },
  costaRica: {
    people: `
      Kattia Brenes Mora / CF 109840327
      Esteban Chinchilla / CF 204710938
      Yorleny Umaña / CF 602350841`,
    companies: `
      Soda La Guaria / CJ 3101548207
      Hotel Bejuco Azul / CJ 3101672394`,
  },
  republicaDominicana: {
    people: `
      Altagracia Peña / CED 00114582737
      Wilson Báez / CED 40209384714
      Yokasta Marte / CED 03102744186`,
    companies: `
      Comedor Doña Chea / RNC 130458723
      Colegio Los Framboyanes / RNC 101983469`,
  },
  argentina: {
    people: `
      Julieta Ferreyra / DNI 34872015
      Ezequiel Bianchi / DNI 28410973
      Camila Sosa Paz / DNI 40158236`,
    companies: `
      Estudio Laprida / CUIT 30-70845127-0
      Instituto Los Teros / CUIT 30-71556209-6`,
  },
  panama: {
    people: `
      Yamileth Gaitán / FINAL_CONSUMER 8-0841-1207
      Abdiel Pinzón / FINAL_CONSUMER 4-0732-1985
      Katherine Him / TAXPAYER 8-0790-0346`,
    companies: `
      Transportes El Guayacán / TAXPAYER 155640218-2-2017
      Fonda El Tamarindo / TAXPAYER 155698034-2-2020`,
  },
  chile: {
    people: `
      Constanza Muñoz Vera / 15482337-9
      Matías Painemal / 9876120-9
      Javiera Soto Leiva / 17220945-9`,
    companies: `
      Colegio Los Coihues / 77341208-1
      Hostería Aguas Calmas / 76880415-K`,
  },
  spain: {
    people: `
      Lucía Navarro Gil / DNI 12480337P
      Iker Etxeberria / DNI 47712905A
      Montserrat Puig / DNI 38561240S`,
    companies: `
      Autoescuela La Solana / NIF B65482010
      Reparto Cala Menuda / NIF B87143053`,
  },
  usa: {
    people: `
      Hannah Brooks / 00-7120345
      Marcus Reed / 00-8841207
      Olivia Sanders / 00-6359918`,
    companies: `
      Bayside Bakery / 47-3310826
      Cedar Grove School / 59-2048817`,
  },
  kenya: {
    people: `
      Achieng Otieno / A004871203K
      Baraka Mutua / A009120458M
      Njeri Mwangi / A002384716P`,
    companies: `
      Acacia View Lodge / P051840236B
      Savanna Kitchens / P051902774D`,
  },
  nigeria: {
    people: `
      Chinedu Eze / 10458237-0001
      Folake Adeyemi / 20931846-0001
      Musa Garba / 18820457-0001`,
    companies: `
      Lagoon View Hotel / 11730284-0001
      Harmattan Kitchens / 14092856-0001`,
  },
  southAfrica: {
    people: `
      Lerato Mokoena / 0182345710
      Pieter van Wyk / 0274910386
      Ayesha Davids / 0391582047`,
    companies: `
      Fynbos Guest House / 4390182756
      Karoo Kitchen / 4510387294`,
  },
  other: {
    people: `
      Kendra Rolle / 100482375
      Delroy Knowles / 100917264
      Shanelle Pinder / 101340582`,
    companies: `
      Blue Heron Guest House / 102214879
      Seagrape Kitchen / 102673015`,
  },
};

/**
 * Normalizing comes first because `\W` also matches a letter with an accent and would drop it from
 * the domain. Removing the spaces joins the words of the name into one label.
 */
const domainOf = (name: string): string => `${normalizeForSearch(name).replace(/\W/g, '')}.example`;

/**
 * Does no trimming of its own, so it depends on `lines` to deal with the line breaks and
 * indentation in the texts.
 */
const parseParties = (text: string, isCompany: boolean): Party[] =>
  lines(text).map((line) => {
    const [name = '', identification = ''] = line.split(' / ');
    // Read from the end, so the number is found with or without a type: 'CC 1037612045' gives the
    // type CC, and '15482337-9' gives an empty one.
    const [identificationNumber = '', identificationType = ''] = identification.split(' ').reverse();
    // A person's first word is the first name and the rest are surnames: 'Valeria Ospina Gil'
    // becomes ['Valeria', '', 'Ospina', 'Gil']. A second name can't be written in these texts, as
    // it would count as a surname. The e-mail address uses only the first name, so two people with
    // the same one would share an address.
    const [first = '', ...surnames] = name.split(' ');
    return {
      names: isCompany ? [name] : [first, '', ...surnames],
      email: isCompany ? `info@${domainOf(name)}` : `${normalizeForSearch(first)}@cliente.example`,
      identificationType,
      identificationNumber,
      isCompany,
    };
  });

export function customersOf(country: CountryVersion): Party[] {
  const { people, companies } = customers[country];
  // `demoContacts` numbers its contacts in this order, so adding a person to a country shifts the
  // ids of its companies.
  return [...parseParties(people, false), ...parseParties(companies, true)];
}
