/*
 * Describes the component as a kind of `TouchArea` without fields of its own.
 */
#include "framework/graphics/NonDrawingImage.h"

DESCRIBE(NonDrawingImage, TouchArea) {}
