/** The back end lives by China's clock, wherever it runs. */
process.env.TZ = 'Asia/Shanghai'
