// NOT BUILT YET
export default function BenchmarksReportPage() {
  return null
}
