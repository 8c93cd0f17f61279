/** Whether a service's page has led back to the app with this address; then `finishConnecting` takes it. */
export const isIntegrationLink = (address: string): boolean =>
  new URL(address).pathname === '/integrationCallback'
