#pragma once

#include "runtime/ui/Graphic.h"

// The framework's name for an area that draws nothing, but on which fingers land.
class NonDrawingImage : public TouchArea {};
