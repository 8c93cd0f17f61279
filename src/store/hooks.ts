import type { Store } from '@reduxjs/toolkit'
import { createContext, use } from 'react'
import { useDispatch, useSelector, useStore } from 'react-redux'
import type { Failure } from '../lib/failure'
import type { AppState, PhoneServices } from './state'
import type { AppDispatch } from './types'

export const useAppDispatch = useDispatch.withTypes<AppDispatch>()
export const useAppSelector = useSelector.withTypes<AppState>()
export const useAppStore = useStore.withTypes<Store<AppState>>()

export const ServicesContext = createContext<PhoneServices | undefined>(undefined)

/** The phone's services, for what touches no state: opening an address, sharing, a haptic tap. */
export function useAppServices(): PhoneServices {
  const services = use(ServicesContext)
  if (!services) throw new Error('This is drawn outside the app.')
  return services
}

/** An operation that has one key, or the key itself: `GetUser.pendingId({ userId })`. */
type Key = string | { readonly typePrefix: string }

const keyOf = (key: Key) => (typeof key === 'string' ? key : key.typePrefix)

/** Whether any of these operations is in flight. */
export const usePending = (...keys: readonly Key[]): boolean =>
  useAppSelector(({ pendingActions }) => keys.some((key) => pendingActions[keyOf(key)]))

/** How the first of these operations failed that did, until it is started again. */
export const useFailure = (...keys: readonly Key[]): Failure | undefined =>
  useAppSelector(({ failedActions }) => keys.map((key) => failedActions[keyOf(key)]).find(Boolean))
