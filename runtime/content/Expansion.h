// The preprocessor of templates: fills in `$names` and unrolls `for` (docs/templates.md).
#pragma once

#include "runtime/base/Node.h"

// `arguments` are what an include says under `with`, in place of the template's own `parameters`. Throws
// ContentError.
Node Expanded(Node source, const Node& arguments, const std::string& file);
