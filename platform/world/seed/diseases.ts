/** How a regimen's goods go together. */
export const Plan = { Loose: 0, OneOf: 1, Together: 2 } as const

/**
 * Every field is required: a disease without pictures has an empty list, as 8302 does. A regimen
 * is a tuple, so its order matters: plan, purpose, goods. The plan is typed as a plain number, so
 * the compiler accepts one that `Plan` doesn't have; take it from `Plan`.
 */
export interface DiseaseSeed {
  /**
   * Begins with the id of its group: 8101 is in group 81. Moving a disease to another group breaks
   * this pattern unless its id changes too.
   */
  id: string
  name: string
  /**
   * Plain text that may have line breaks: 8101 holds a numbered list of six causes, parted by
   * newlines, while the others run on in one piece. Whatever shows it has to keep the breaks, or
   * the list runs together.
   */
  cause: string
  /**
   * Also holds when to refer a patient, as in 8101, where a temperature over 39℃ or three days of
   * fever call for it. No other field has that advice.
   */
  symptoms: string
  /**
   * The reasoning behind the regimens, with warnings that the numbers can't express. For 8201 it
   * asks for two hours between the two medicines, while the regimen merely says that 41 and 45 go
   * together. When goods in a regimen change, read this text again.
   */
  principle: string
  /** Sections that have pictures. */
  pictures: ('cause' | 'symptoms' | 'principle')[]
  /** How its goods go together, what they are for, and their numbers in the catalogue. */
  regimens: [plan: number, purpose: string, goods: number[]][]
}

/**
 * One level above the diseases, with nothing but a name and an id of its own; texts, pictures and
 * goods hang on the diseases.
 */
export interface DiseaseGroupSeed {
  id: string
  name: string
  /**
   * May be empty: group 87 has no diseases yet is in the list, so code that takes the first
   * disease of a group must expect none.
   */
  diseases: DiseaseSeed[]
}

/**
 * Shows how the plans are used. For 8301, `Together` pairs 20 and 22, two kinds of medicine taken
 * jointly; `OneOf` offers 25 or 34; `Loose` adds 176 and 177 for measuring at home. Each
 * `Together` here has two goods, and a `Loose` regimen may have just one, such as 104 in 8201. The
 * numbers are those of the catalogue, so a wrong one silently puts other goods under a medical
 * purpose.
 */
export const diseaseSeeds: DiseaseGroupSeed[] = [
  {
    id: '81',
    name: '呼吸系统',
    diseases: [
      {
        id: '8101',
        name: '风热感冒',
        cause:
          '风热之邪犯表，肺气失和所致，多发于春夏及气候转暖之时。常见诱因有：\n1. 受凉后郁而化热，或直接感受风热之邪；\n2. 过度疲劳、睡眠不足，机体抵抗力下降；\n3. 与流感、普通感冒患者密切接触，经飞沫或手部接触传播；\n4. 室内空气不流通，长时间处于空调环境；\n5. 老人、儿童及患有慢性呼吸道疾病者更易感染，且病程较长；\n6. 平素嗜食辛辣厚味，体内积热者感邪后症状往往更重。',
        symptoms:
          '发热较重、微恶风寒，头胀痛，咽喉红肿疼痛，鼻塞流黄涕，咳嗽痰黄，口渴，舌边尖红、苔薄黄。体温超过 39℃、持续三天不退，或出现呼吸急促时应及时转诊。',
        principle:
          '辛凉解表，清热解毒。发热明显时短期合用解热药；同时使用多种感冒药时须核对成分，避免对乙酰氨基酚重复。多饮温水，注意休息。',
        pictures: ['cause', 'symptoms', 'principle'],
        regimens: [
          [Plan.OneOf, '疏风清热，解毒利咽', [97, 98, 101, 102, 107, 108, 99, 100, 151, 96, 149, 152, 147]],
          [Plan.Together, '高热、头痛时解热镇痛', [57, 182]],
          [Plan.Loose, '咽喉肿痛', [88, 150]],
        ],
      },
      {
        id: '8102',
        name: '风寒感冒',
        cause: '外感风寒，卫阳被遏。多见于秋冬，或淋雨、出汗后受风。',
        symptoms: '恶寒重、发热轻，无汗，头身疼痛，鼻塞流清涕，咳嗽痰稀白，口不渴，舌苔薄白。',
        principle: '辛温解表，宣肺散寒。服药后宜覆被取微汗，忌生冷油腻。',
        pictures: ['symptoms'],
        regimens: [
          [Plan.Together, '解表散寒，缓解鼻塞头痛', [106, 61]],
          [Plan.OneOf, '咳嗽痰多', [110, 114]],
        ],
      },
      {
        id: '8103',
        name: '急性支气管炎',
        cause: '病毒或细菌感染、冷空气及粉尘刺激气管与支气管黏膜，引起急性炎症，常继发于上呼吸道感染。',
        symptoms: '咳嗽为主，先干咳后有痰，痰由白黏转为黄脓，可伴低热、胸骨后不适，一般持续二至三周。',
        principle: '止咳化痰为主；有细菌感染指征时使用抗菌药物，不建议常规使用。喘息明显者加用平喘药。',
        pictures: ['cause', 'principle'],
        regimens: [
          [Plan.Together, '化痰止咳', [49, 113]],
          [Plan.OneOf, '细菌感染时抗菌', [1, 6, 8, 3]],
          [Plan.Loose, '喘息时平喘', [50, 55]],
        ],
      },
    ],
  },
  {
    id: '82',
    name: '消化系统',
    diseases: [
      {
        id: '8201',
        name: '急性腹泻',
        cause: '饮食不洁、受凉或感染引起肠道黏膜炎症，水和电解质分泌增加。夏季多见。',
        symptoms: '大便次数增多、呈稀水样，腹痛肠鸣，可伴恶心呕吐、低热。尿少、口干、精神差提示脱水。',
        principle: '首先补液，防止脱水；止泻与调节菌群并用，两药间隔两小时。细菌感染时加用抗菌药物。',
        pictures: ['cause', 'symptoms'],
        regimens: [
          [Plan.Together, '止泻，调节肠道菌群', [41, 45]],
          [Plan.OneOf, '细菌感染时抗菌', [11, 9]],
          [Plan.Loose, '暑湿呕吐', [104]],
        ],
      },
      {
        id: '8202',
        name: '慢性胃炎',
        cause: '幽门螺杆菌感染最常见；长期饮酒、服用止痛药、饮食不规律也会损伤胃黏膜。',
        symptoms: '上腹隐痛、饱胀、反酸、嗳气，进食后加重；也可没有明显症状。',
        principle: '抑酸护胃，促进胃动力；幽门螺杆菌阳性者行根除治疗，疗程足、不随意停药。',
        pictures: ['principle'],
        regimens: [
          [Plan.OneOf, '抑制胃酸', [36, 38, 47]],
          [Plan.Together, '保护黏膜，促进胃动力', [40, 39]],
          [Plan.Loose, '中成药调理', [121, 120]],
        ],
      },
    ],
  },
  {
    id: '83',
    name: '心脑血管',
    diseases: [
      {
        id: '8301',
        name: '高血压',
        cause: '与遗传、高盐饮食、肥胖、饮酒、长期精神紧张有关，多数找不到单一病因。',
        symptoms:
          '早期常无症状，部分人有头晕、头痛、颈项发紧、心悸。诊室血压三次非同日测量不低于 140/90 mmHg 即可诊断。',
        principle: '长期规律服药，平稳降压；单药控制不佳时两类药小剂量联合。限盐、控制体重、每日监测血压。',
        pictures: ['cause', 'symptoms', 'principle'],
        regimens: [
          [Plan.Together, '两类药联合降压', [20, 22]],
          [Plan.OneOf, '合并心率快', [25, 34]],
          [Plan.Loose, '居家监测', [176, 177]],
        ],
      },
      {
        id: '8302',
        name: '血脂异常',
        cause: '高脂高糖饮食、缺乏运动、糖尿病及家族遗传。',
        symptoms: '多无自觉症状，体检时发现。长期不控制会加速动脉粥样硬化。',
        principle: '他汀类药物为基础，睡前服用；定期复查血脂与肝功能。',
        pictures: [],
        regimens: [[Plan.OneOf, '降低胆固醇', [26, 27, 28]]],
      },
    ],
  },
  {
    id: '84',
    name: '内分泌',
    diseases: [
      {
        id: '8401',
        name: '2型糖尿病',
        cause: '胰岛素抵抗伴分泌不足，与超重、缺乏运动、家族史有关。',
        symptoms: '多饮、多食、多尿、体重下降；也有不少人仅在体检时发现血糖升高。',
        principle: '饮食与运动是基础；二甲双胍为首选，血糖不达标时联合用药。定期监测空腹与餐后血糖。',
        pictures: ['principle'],
        regimens: [
          [Plan.Together, '控制空腹与餐后血糖', [64, 67]],
          [Plan.OneOf, '联合用药', [66, 68, 71]],
          [Plan.Loose, '居家监测', [178, 179]],
        ],
      },
    ],
  },
  {
    id: '85',
    name: '皮肤',
    diseases: [
      {
        id: '8501',
        name: '湿疹',
        cause: '皮肤屏障受损后对内外刺激反应过度，干燥、出汗、接触洗涤剂都可能诱发。',
        symptoms: '红斑、丘疹、水疱，瘙痒剧烈，反复发作，搔抓后渗出或增厚。',
        principle: '避免诱因，保湿修复；外用激素短期使用，瘙痒明显者口服抗组胺药。',
        pictures: ['symptoms'],
        regimens: [
          [Plan.Together, '抗炎止痒', [78, 73]],
          [Plan.Loose, '收敛止痒', [82]],
        ],
      },
      {
        id: '8502',
        name: '足癣',
        cause: '皮肤癣菌感染，经公用拖鞋、浴室地面传播，潮湿环境易反复。',
        symptoms: '趾间浸渍糜烂、脱屑或小水疱，瘙痒。',
        principle: '外用抗真菌药，皮损消退后继续用药一至两周；保持足部干燥，鞋袜消毒。',
        pictures: [],
        regimens: [[Plan.OneOf, '抗真菌', [77, 81]]],
      },
    ],
  },
  {
    id: '86',
    name: '骨伤',
    diseases: [
      {
        id: '8601',
        name: '颈椎病',
        cause: '长期低头、姿势不良使颈椎间盘退变，压迫或刺激周围组织。',
        symptoms: '颈肩酸痛、活动受限，可伴头晕、上肢麻木。',
        principle: '改善姿势，适度牵引与锻炼；疼痛明显时短期使用抗炎镇痛药，配合活血通络。',
        pictures: ['cause'],
        regimens: [
          [Plan.Together, '活血通络，抗炎镇痛', [135, 60]],
          [Plan.OneOf, '局部外用', [130, 132, 134]],
          [Plan.Loose, '固定与理疗', [185, 190]],
        ],
      },
    ],
  },
  { id: '87', name: '口腔', diseases: [] },
]
