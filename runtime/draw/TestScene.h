// A scene from text, and what a shot of it shows at a point of the world.
#pragma once

#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

#include <gtest/gtest.h>

inline Object& LoadScene(const char* text) {
    templates->AddText("Scene", text);
    for (const ContentError& error : templates->Check("Scene")) ADD_FAILURE() << error.Message();
    return templates->Load("Scene")->Copy(nullptr);
}

struct SceneShot {
    Raster image = drawing->Shot();

    // An environment variable of this name says where to save it for the eye.
    explicit SceneShot(const char* variable = "") {
        if (const char* file = std::getenv(variable)) image.Save(file);
    }
    Color At(Vec3 point) const {
        const Vec3 pixel = Camera::Main()->WorldToScreen(point);
        return image.ColorAt(int(pixel.x), image.height - 1 - int(pixel.y));
    }
    testing::AssertionResult Shows(Vec3 point, Color color, float tolerance = 0.06f) const {
        const Color c = At(point);
        if (std::abs(c.r - color.r) + std::abs(c.g - color.g) + std::abs(c.b - color.b) < tolerance)
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "it shows " << c.r << ' ' << c.g << ' ' << c.b;
    }
};
