const PLACEHOLDER = /^(市辖区|县|区|未知|无|[.…\s-]*)$/
const PROVINCE_SUFFIX = /(特别行政区|自治区|自治州|地区|盟|省|市)$/
const COUNTY_SUFFIX = /[县旗市]$/

/** The district, unless the address only repeats its city or holds a placeholder. */
export function usableDistrict(district: string, city: string): string {
  const name = district.trim()
  return name === city.trim() || PLACEHOLDER.test(name) ? '' : name
}

/** What an address says beyond its province, city and district. */
export function granularAddress(formatted: string, province: string, city: string, district: string): string {
  const rest = [province, city, district].reduce(
    (address, part) => address.replace(part, () => ''),
    formatted,
  )
  return rest.trim() || district || formatted
}

/** The region whose jobs a person in this place wants to see. */
export function cityScopeKeyword(province: string, city: string, district: string): string | undefined {
  const name = usableDistrict(district, city)
  return (COUNTY_SUFFIX.test(name) && name) || city || province || name || undefined
}

const short = (name: string) => name.trim().replace(PROVINCE_SUFFIX, '')

/** The few characters that name a person's place on a tab. */
export function locationLabel(province: string, city: string, district: string, fallback: string): string {
  const name = usableDistrict(district, city)
  const base = short(city || province)
  if (name.endsWith('区')) return base || name
  if (COUNTY_SUFFIX.test(name)) return name.slice(0, -1)
  return base || short(name || fallback)
}
