// The framework's box of small tools: RastelFramework::ModificaZ(point, 0). Each header can also be had
// alone.
#pragma once

#include "framework/hub/Colors.h"
#include "framework/hub/Geometry.h"
#include "framework/hub/Lists.h"
#include "framework/hub/Objects.h"
#include "framework/hub/Randomness.h"
#include "framework/hub/Scalars.h"
#include "framework/hub/Shapes.h"
#include "framework/hub/Texts.h"
