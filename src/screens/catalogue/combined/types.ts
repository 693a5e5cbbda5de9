import type { Commodity } from '@/core/commerce'

export interface DiseaseNode {
  id: string
  diseaseName: string
  url?: string
}
export interface DiseaseCategory extends DiseaseNode {
  childNodes?: DiseaseNode[]
}

/** Pictures of a section: 1 causes, 2 symptoms, 3 treatment. */
export interface DiseasePictures {
  symptomsType: number
  /** Addresses joined by commas. */
  url: string
}

export interface MedicationRegimen {
  id: string
  efficacyPrinciple: string
  /** 1: choose one of them; any other but 0: take them together. */
  medicationPlanType?: number
}

/** The platform's suggestion for a disease. */
export interface DiseaseDrugCombo {
  id: string
  drugComboName: string
  etiologicalDescription?: string
  symptomDescription?: string
  therapeuticPrincipleDescription?: string
  diseaseSound?: DiseasePictures[]
  diseaseMedicationRegimen?: MedicationRegimen[]
}

/** A disease for which a goods is suggested, with what goes with it. */
export interface CommodityComboGroup {
  diseaseCategoryId: string
  categoryName: string
  commoditys?: Commodity[]
}
