// NOT BUILT YET
export default function CampaignRecapPage() {
  return null
}
