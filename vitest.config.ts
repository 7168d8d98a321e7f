import { defineConfig, mergeConfig } from 'vitest/config'
import base from './vite.config.ts'

process.env.TZ = 'Asia/Shanghai' // as the users' phones

export default defineConfig(env =>
  mergeConfig(base(env), {
    test: {
      include: ['src/**/*.test.ts', 'backend/**/*.test.ts', 'test/**/*.test.ts'],
      // Each walk keeps a browser busy beside it: one on every core takes as long, and misses what shows briefly.
      maxWorkers: '50%',
      testTimeout: 60_000,
      hookTimeout: 60_000,
      // As patient as the browser's own waits: on a busy computer a page needs seconds.
      expect: { poll: { timeout: 10_000 } },
    },
  }),
)
