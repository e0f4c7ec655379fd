// All kinds of components that draw something.
#pragma once

#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Graphic.h"
