// NOT BUILT YET
export default function CampaignBriefRecapPage() {
  return null
}
