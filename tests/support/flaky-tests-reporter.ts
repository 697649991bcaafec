/*
 * Gathers one text block for each test that passed after a retry, and prints them as a single
 * warning when the run ends.
 */
import type { Reporter, TestCase } from 'vitest/node'

/** Lists the tests that passed only when retried, with their first errors. */
export class FlakyTestsReporter implements Reporter {
  private readonly retried: string[] = []

  onTestCaseResult(test: TestCase): void {
    const { state, errors = [] } = test.result()
    if (state !== 'passed' || !test.diagnostic()?.retryCount) return
    // An error may lack its message or its diff; the filter drops the missing part.
    const reasons = errors.map(({ message, diff }) => [message, diff].filter(Boolean).join('\n'))
    this.retried.push(
      [`  ${test.module.relativeModuleId} > ${test.fullName}`, ...reasons].join('\n'),
    )
  }

  onTestRunEnd(): void {
    if (this.retried.length > 0) console.warn(`Tried again:\n${this.retried.join('\n')}`)
  }
}
