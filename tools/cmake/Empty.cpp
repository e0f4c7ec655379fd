// Stands in for the sources of a layer that has none yet: a library needs one.
