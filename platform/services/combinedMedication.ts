/*
 * Connects diseases with the goods suggested for them, in both directions. Starting from a
 * disease, the client can read its description and regimens, page through the goods of one
 * regimen, or add the goods for the whole disease in one go. Starting from goods, treated finds
 * the diseases and the companions for each, and two routes shape that result, one as a flat list
 * and one in groups.
 */
import { commoditiesOf, goodsInMall } from '../world/catalogue.ts'
import { buyerOf, ownBuyer } from '../world/customers.ts'
import { diseaseById, diseasesTreatedBy, goodsForDisease, goodsOfRegimen, regimenId } from '../world/diseases.ts'
import { addList } from '../world/quickOrder.ts'
import { diseaseSeeds, type DiseaseSeed } from '../world/seed/diseases.ts'
import { part } from '../paging.ts'
import { Coded, serve, text, type Call } from '../services.ts'

/**
 * The order counts: a section's position plus one is its symptomsType, so cause is 1, symptoms 2
 * and principle 3.
 */
const sections = ['cause', 'symptoms', 'principle'] as const
/**
 * A section without pictures is left out and the others keep their numbers: cause and principle
 * alone give types 1 and 3. Each url is one string that holds two paths with a comma between them.
 */
const pictures = ({ id, pictures }: DiseaseSeed) =>
  sections.flatMap((section, index) =>
    pictures.includes(section)
      ? { symptomsType: index + 1, url: [1, 2].map((view) => `/pictures/disease/${id}-${section}-${view}.svg`).join() }
      : [],
  )

/** A goods of the mall, and the diseases that it is suggested for. */
function treated({ query, session }: Call) {
  const buyer = buyerOf(session)
  const goods = goodsInMall(text(query.commodityId), buyer)
  // Compares objects, not ids, so goodsInMall and goodsForDisease must give the same object for
  // the same goods, or the goods would be suggested beside themselves.
  const others = (disease: DiseaseSeed) => goodsForDisease(disease, buyer).filter((one) => one !== goods)
  return { buyer, goods, diseases: diseasesTreatedBy(goods), others }
}

serve({
  /** Without a mall's goods there is nothing to suggest. */
  'GET /query/commodity/diseasecategory/disease-category': ({ session }) => {
    const buyer = buyerOf(session)
    return diseaseSeeds.flatMap(({ id, name, diseases }) => {
      const treatable = diseases.filter((disease) => goodsForDisease(disease, buyer).length)
      const childNodes = treatable.map((one) => ({
        id: one.id,
        diseaseName: one.name,
        url: `/pictures/disease/${one.id}.svg`,
      }))
      // A group is dropped when it has diseases but none with goods for this buyer. A group that
      // lists no diseases at all stays, with empty childNodes.
      return childNodes.length || !diseases.length ? { id, diseaseName: name, childNodes } : []
    })
  },
  'GET /query/commodity/diseasedrugcombo/diseasedrugcombo': ({ query }) => {
    // Regimens get their ids from their position in disease.regimens, so reordering that list
    // changes which id each one is given.
    const disease = diseaseById(text(query.diseaseCategoryId))
    return {
      id: disease.id,
      drugComboName: `${disease.name}联合用药`,
      etiologicalDescription: disease.cause,
      symptomDescription: disease.symptoms,
      therapeuticPrincipleDescription: disease.principle,
      diseaseSound: pictures(disease),
      diseaseMedicationRegimen: disease.regimens.map(([medicationPlanType, efficacyPrinciple], index) => ({
        id: regimenId(disease, index),
        efficacyPrinciple,
        medicationPlanType,
      })),
    }
  },
  'GET /query/commodity/diseasedrugcombo/diseasedrugcombo-commodity': ({ query, session }) => {
    const buyer = buyerOf(session)
    // The page is cut first, so that only its goods are turned into commodities.
    const { datas, ...rest } = part(goodsOfRegimen(text(query.diseaseMedicationRegimenGroupId), buyer), query)
    return { datas: commoditiesOf(datas, buyer), ...rest }
  },
  'POST /usecase/order/customer-shoppingcart/diseasedrugcombo-one-click-add-on': ({ body, session }) => {
    const buyer = ownBuyer(session)
    const { code, added } = addList(goodsForDisease(diseaseById(String(body?.diseaseDrugComboId)), buyer), buyer)
    // The value is true when at least one of the goods was added and null when none was; the code
    // from addList goes out in both cases.
    return new Coded(added > 0 || null, code)
  },

  'GET /query/commodity/commodity-detail-disease': (call) => {
    const { buyer, goods, diseases, others } = treated(call)
    // Goods suggested for several diseases are made unique before the cut, so duplicates don't use
    // up any of the six places.
    return {
      commodityId: goods.id,
      commodityName: goods.name,
      diseaseCategories: diseases.map(({ id }) => ({ id })),
      diseaseMedicationCommodities: commoditiesOf([...new Set(diseases.flatMap(others))].slice(0, 6), buyer),
    }
  },
  'GET /query/commodity/diseasedrugcombo/commoditydetails-diseasedrugcombo-group': (call) => {
    const { buyer, diseases, others } = treated(call)
    // A take that is missing, zero or not a number means 3. Each disease has its own six goods, so
    // the same goods may appear in several groups.
    return diseases.slice(0, Number(text(call.query.take)) || 3).map((disease) => ({
      diseaseCategoryId: disease.id,
      categoryName: disease.name,
      commoditys: commoditiesOf(others(disease).slice(0, 6), buyer),
    }))
  },
})
