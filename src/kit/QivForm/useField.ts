import { inject, onBeforeUnmount, onMounted, provide, reactive, computed, type InjectionKey, useTemplateRef } from 'vue'
import type { FormRules, FormValues } from './types'

/** The controls of a form by their field's key, for a parent that wants to focus one. */
type Controls = Map<string, object>
const CONTROLS: InjectionKey<Controls> = Symbol('controls of a form')

export function provideControls(): Controls {
  const controls: Controls = new Map()
  provide(CONTROLS, controls)
  return controls
}

export interface FieldProps<Descriptor> {
  formData: FormValues
  fieldItem: Descriptor
  formRules?: FormRules
  disabled?: boolean
}

/**
 * What every kind of field shares: its value in the form's record, its rules, its mark, and its control, the template's
 * `control`.
 */
export function useField<Value>(props: FieldProps<{ field: string; required?: boolean; disabled?: boolean }>) {
  const controls = inject(CONTROLS, undefined)
  const control = useTemplateRef<object>('control')
  onMounted(() => {
    if (control.value) controls?.set(props.fieldItem.field, control.value)
  })
  onBeforeUnmount(() => controls?.delete(props.fieldItem.field))

  const rules = computed(() => [props.formRules?.[props.fieldItem.field] ?? []].flat())
  return {
    value: computed({
      get: () => reactive(props.formData)[props.fieldItem.field] as Value,
      set: (value) => {
        reactive(props.formData)[props.fieldItem.field] = value
      },
    }),
    rules,
    required: computed(() => rules.value.some((rule) => rule.required) || !!props.fieldItem.required),
    off: computed(() => !!props.disabled || !!props.fieldItem.disabled),
  }
}
