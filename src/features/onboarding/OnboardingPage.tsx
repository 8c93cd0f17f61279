export default function OnboardingPage() {
  return <p>Onboarding</p>
}
