/*
 * Expands a compact table of provinces, cities and districts into three flat lists as the module
 * loads, and looks districts up in the last of them. The nested loops hand names and codes
 * downwards, so a city's row also carries its province's name, and a district's row carries both.
 * The lookups return the shared row objects themselves, so a change to a result changes the list.
 */
import type { Area } from './model.ts'

/** Province, its cities, and their districts: two last digits of the code before the name. */
const tree: Record<string, Record<string, string>> = {
  '110000 北京市': { '110100 北京市': '01东城区 02西城区 05朝阳区 06丰台区 08海淀区' },
  '310000 上海市': { '310100 上海市': '01黄浦区 04徐汇区 05长宁区 06静安区 07普陀区 09虹口区 10杨浦区 15浦东新区' },
  '320000 江苏省': {
    '320100 南京市': '02玄武区 04秦淮区 05建邺区 06鼓楼区 11浦口区 13栖霞区 15江宁区',
    '320500 苏州市': '05虎丘区 06吴中区 07相城区 08姑苏区',
  },
  '330000 浙江省': {
    '330100 杭州市': '02上城区 05拱墅区 06西湖区 08滨江区 09萧山区 10余杭区',
    '330200 宁波市': '03海曙区 05江北区 06北仑区 12鄞州区',
  },
  '370000 山东省': { '370100 济南市': '02历下区 03市中区 04槐荫区 05天桥区' },
  '410000 河南省': { '410100 郑州市': '02中原区 03二七区 04管城回族区 05金水区' },
  '420000 湖北省': {
    '420100 武汉市': '02江岸区 03江汉区 04硚口区 05汉阳区 06武昌区 07青山区 11洪山区',
    '420500 宜昌市': '02西陵区 03伍家岗区 06夷陵区',
  },
  '430000 湖南省': {
    '430100 长沙市': '02芙蓉区 03天心区 04岳麓区 05开福区 11雨花区 12望城区',
    '430200 株洲市': '02荷塘区 03芦淞区 04石峰区 11天元区',
  },
  '440000 广东省': {
    '440100 广州市': '03荔湾区 04越秀区 05海珠区 06天河区 11白云区 12黄埔区 13番禺区',
    '440300 深圳市': '03罗湖区 04福田区 05南山区 06宝安区 07龙岗区',
  },
  '500000 重庆市': { '500100 重庆市': '03渝中区 05江北区 06沙坪坝区 07九龙坡区 08南岸区 12渝北区' },
  '510000 四川省': {
    '510100 成都市':
      '04锦江区 05青羊区 06金牛区 07武侯区 08成华区 12龙泉驿区 13青白江区 14新都区 15温江区 16双流区 17郫都区',
    '510700 绵阳市': '03涪城区 04游仙区 05安州区',
  },
  '520000 贵州省': { '520100 贵阳市': '02南明区 03云岩区' },
  '530000 云南省': { '530100 昆明市': '02五华区 03盘龙区 11官渡区 12西山区' },
  '610000 陕西省': { '610100 西安市': '02新城区 03碑林区 04莲湖区 13雁塔区' },
}

/**
 * Cuts by width, not at a space, so it reads both "110000 北京市" and "01东城区"; trim only matters for
 * the first form.
 */
const split = (text: string, digits: number) => [text.slice(0, digits), text.slice(digits).trim()]
/** Areas are known by a long id; their code is "10" and the official six digits. */
const area = (code: string, province: string, city = '', county = ''): Area => ({
  id: `4600000000000${code}`,
  areaCode: `10${code}`,
  province,
  city,
  county,
})

/** By level: provinces, cities, districts. The first level carries the country too. */
export const areas: Record<number, (Area & { ProvinceCode?: number; Province?: string })[]> = {
  1: [{ ...area('000000', '中国'), ProvinceCode: 10, Province: '中国' }],
  2: [],
  3: [],
}
for (const [province, cities] of Object.entries(tree)) {
  const [provinceCode, provinceName] = split(province, 6)
  areas[1].push(area(provinceCode, provinceName))
  for (const [city, counties] of Object.entries(cities)) {
    const [cityCode, cityName] = split(city, 6)
    areas[2].push(area(cityCode, provinceName, cityName))
    // Single spaces separate districts; a doubled one would add a district with no name.
    for (const county of counties.split(' ')) {
      const [digits, countyName] = split(county, 2)
      // The city's first four digits lead: "440300" and "05" give "440305", stored as areaCode
      // "10440305".
      areas[3].push(area(cityCode.slice(0, 4) + digits, provinceName, cityName, countyName))
    }
  }
}

/**
 * Takes six digits without the "10". Only districts are searched, so the caller must pass a known
 * district's code: a city's finds nothing, despite the type.
 */
export const areaByCode = (code: string) => areas[3].find(({ areaCode }) => areaCode === `10${code}`)!
export const areaById = (id: string) => areas[3].find((one) => one.id === id)
export const fullName = ({ province, city, county }: Area) => province + city + county
