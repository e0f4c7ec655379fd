// Stands in for the sources of a floor that has none yet: a library needs one.
