/*
 * Checks the vector, rotation, smoothing, curve, random and matrix helpers against values worked
 * out by hand and against rules such as an inverse undoing its transform. Each test stands alone.
 */
#include "runtime/math/Color.h"
#include "runtime/math/Curve.h"
#include "runtime/math/Matrix.h"
#include "runtime/math/Random.h"
#include "runtime/math/Rotation.h"

#include <gtest/gtest.h>
#include <limits>

// A length of 1e-6 is too short to normalize, while 1e-4 is enough. Equality forgives a difference
// of 0.000001, but not one of 0.01 in alpha.
TEST(Vectors, TooShortHasNoDirection) {
    EXPECT_EQ(Vec3(1e-6f, 0, 0).Normalized(), Vec3());
    EXPECT_EQ(Vec2(0, 1e-4f).Normalized(), Vec2(0, 1));
    EXPECT_TRUE(Vec3(1, 2, 3) == Vec3(1, 2, 3.000001f));
    EXPECT_FALSE(Color(1, 0, 0) == Color(1, 0, 0, 0.99f));
}

TEST(Rotations, EulerTurnsAboutZThenXThenY) {
    // Z is 0 here, so X turns first: forward goes to (0, -1, 0), which Y leaves alone. Up goes to
    // (0, 0, 1) and then, by Y, to (1, 0, 0).
    const Quat turn = Quat::FromEuler({90, 90, 0});
    EXPECT_EQ(turn * Vec3(0, 0, 1), Vec3(0, -1, 0));
    EXPECT_EQ(turn * Vec3(0, 1, 0), Vec3(1, 0, 0));
    // The same rotation can be written with other angles. These have x within 90 degrees of level
    // and lie from 0 to 360, the form in which Euler is expected to answer.
    for (const Vec3 angles :
         {Vec3(0, 0, 180), Vec3(0, 0, 270), Vec3(30, 200, 45), Vec3(300, 10, 0), Vec3(0, 0, 0)}) {
        const Vec3 back = Quat::FromEuler(angles).Euler();
        EXPECT_NEAR(back.x, angles.x, 1e-3f);
        EXPECT_NEAR(back.y, angles.y, 1e-3f);
        EXPECT_NEAR(back.z, angles.z, 1e-3f);
    }
    EXPECT_EQ(Quat::FromEuler({0, 0, -90}).Euler().z, 270.0f);
    EXPECT_EQ(Quat::Looking({1, 0, 0}) * Vec3(0, 0, 1), Vec3(1, 0, 0));
    EXPECT_NEAR(Angle(Slerp({}, Quat::AroundZ(90), 0.5f), Quat::AroundZ(45)), 0, 0.1f);
    EXPECT_NEAR(SlerpUnclamped({}, Quat::AroundZ(90), 1.5f).Euler().z, 135, 1e-3f);
}

TEST(Rotations, PointUpBlendAndTurnAboutAPoint) {
    for (const Vec2 way : {Vec2(3, 0), Vec2(0, -2), Vec2(-1, 1)}) {
        EXPECT_EQ(Quat::UpAlong(way) * Vec3(0, 1, 0), Vec3(way.Normalized()));
        EXPECT_EQ(Quat::UpAlong(way) * Vec3(0, 0, 1), Vec3(0, 0, 1)); // never flipped over
    }
    // No direction must mean no turn. The minus can make the zeros negative, for which atan2 may
    // answer half a turn.
    EXPECT_EQ(Angle(Quat::UpAlong(-Vec2()), {}), 0);
    // The short way from 10 to 330 leads back over 0, so its middle is 350 and not 170.
    EXPECT_NEAR(Nlerp(Quat::AroundZ(10), Quat::AroundZ(330), 0.5f).Euler().z, 350, 1e-3f);
    EXPECT_NEAR(Nlerp({}, Quat::AroundZ(90), 2).Euler().z, 90, 1e-3f);
    // The offset (2, 0) from the centre turns into (0, 2).
    EXPECT_EQ(RotatedAbout(Vec2(3, 1), Vec2(1, 1), 90), Vec2(1, 3));
    EXPECT_EQ(RotatedAbout(Vec3(3, 1, 5), Vec3(1, 1, 0), Quat::AroundZ(90)), Vec3(1, 3, 5));
}

TEST(Numbers, SmoothingClampingAndRounding) {
    // Rate 2 over half a second leaves exp(-1) of the way, so 0.632 is reached at either frame
    // rate.
    const auto afterHalfASecond = [](int framesPerSecond) {
        float value = 0;
        for (int i = 0; i < framesPerSecond / 2; ++i)
            value = Lerp(value, 1, Smoothing(2, 1.0f / float(framesPerSecond)));
        return value;
    };
    EXPECT_NEAR(afterHalfASecond(30), 0.632f, 1e-3f);
    EXPECT_NEAR(afterHalfASecond(120), 0.632f, 1e-3f);
    for (const int framesPerSecond : {10, 120}) {
        float value = 0, velocity = 0;
        for (int i = 0; i < framesPerSecond / 2; ++i)
            Spring(value, velocity, 1.0f, 4, 1.0f / float(framesPerSecond));
        // A critically damped spring from rest is at 1 - (1 + 4 * 0.5) * exp(-4 * 0.5) after half
        // a second, however long the frames are.
        EXPECT_NEAR(value, 1 - 3 * std::exp(-2.0f), 1e-4f);
    }
    // The range may run downwards: (4 - 10) / (2 - 10) is 0.75. An empty range gives 0.
    EXPECT_EQ(InverseLerp(10, 2, 4), 0.75f);
    EXPECT_EQ(InverseLerp(0, 1, 3), 1);
    EXPECT_EQ(InverseLerp(2, 2, 2), 0);
    EXPECT_EQ(ClampLength(Vec2(6, 8), 5), Vec2(3, 4));
    EXPECT_EQ(ClampLength(Vec3(1, 0, 1), 5), Vec3(1, 0, 1));
    for (const auto& [value, whole] : {std::pair(0.5f, 0), {1.5f, 2}, {2.5f, 2}, {-1.5f, -2}, {2.6f, 3}})
        EXPECT_EQ(RoundHalfToEven(value), whole);
}

TEST(Curves, KeysTangentsAndEnds) {
    EXPECT_EQ(Curve().At(0.5f), 0);
    EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 1, 2).At(0.25f), 0.5f);
    EXPECT_FLOAT_EQ(Curve::Smooth(0, 0, 1, 1).At(0.5f), 0.5f);
    // 3 * 0.25² - 2 * 0.25³ = 0.1875 - 0.03125.
    EXPECT_FLOAT_EQ(Curve::Smooth(0, 0, 1, 1).At(0.25f), 0.15625f);
    Curve saw = Curve::Linear(0, 0, 1, 1);
    saw.after = Curve::Beyond::Loop;
    saw.before = Curve::Beyond::PingPong;
    EXPECT_NEAR(saw.At(2.25f), 0.25f, 1e-6f);
    // Looping would give 0.75 here, so this tells the two modes apart.
    EXPECT_NEAR(saw.At(-0.25f), 0.25f, 1e-6f);
    EXPECT_EQ(saw.At(std::numeric_limits<float>::quiet_NaN()), 1);
    Curve weighted = Curve::Linear(0, 0, 1, 1);
    weighted.keys[0].weighted = weighted.keys[1].weighted = Curve::Weighted::Both;
    // Weights of a third must leave a straight line straight, although this goes through the
    // search in Bezier.
    EXPECT_NEAR(weighted.At(0.3f), 0.3f, 1e-5f);
    Curve step = Curve::Linear(0, 0, 1, 1);
    step.keys[0].outTangent = std::numeric_limits<float>::infinity();
    EXPECT_EQ(step.At(0.9f), 0);
}

TEST(RandomNumbers, RepeatFromTheirSeedAndKeepTheirRange) {
    Random a(7), b(7), c(8);
    EXPECT_EQ(a.Next(), b.Next());
    EXPECT_NE(a.Next(), c.Next());
    bool low = false, high = false;
    for (int i = 0; i < 1000; ++i) {
        // The upper end is excluded, so -1, 0 and 1 may come; the flags show that both outer ones
        // do.
        const int n = a.Int(-1, 2);
        ASSERT_TRUE(n >= -1 && n < 2);
        low |= n == -1;
        high |= n == 1;
        ASSERT_LE(a.InUnitCircle().Length(), 1.0001f);
    }
    EXPECT_TRUE(low && high);
    EXPECT_EQ(a.Int(3, 3), 3);
}

TEST(Matrices, UndoWhatTheyDid) {
    // The negative scale mirrors y, so the inverse is tried with a negative volume as well.
    const Affine placed = Affine::At({3, -2, 5}, Quat::FromEuler({20, 130, 300}), {2, -1, 0.5f});
    const Vec3 p(1, 2, 3);
    EXPECT_EQ(placed.Inverse().Point(placed.Point(p)), p);
    EXPECT_EQ((placed * placed.Inverse()).Point(p), p);
    // Here p is the transform's own origin, which must return to zero even with a flat x axis.
    EXPECT_EQ(Affine::At({1, 2, 3}, {}, {0, 1, 1}).Inverse().Point(p), Vec3()); // flat, yet no NaN

    const Matrix4 view = Matrix4::Perspective(60, 0.5f, 0.1f, 100) * Matrix4(placed.Inverse());
    EXPECT_LT(Distance(view.Inverse().Project(view.Project(p)), p), 1e-3f);
    // The point lies on the right, lower and far borders of the box, so each part is 1 or -1.
    EXPECT_EQ(Matrix4::Orthographic(4, 2, 0, 10).Project({2, -1, 10}), Vec3(1, -1, 1));
}
