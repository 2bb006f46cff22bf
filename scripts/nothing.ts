/** For the bundler, in place of a module that the app loads and never calls. */
export {}
