import {buildWeb} from './build-web'

buildWeb()
  .then(() => import('../server/main'))
  .catch((error: Error) => {
    console.error(error.message)
    process.exit(1)
  })
