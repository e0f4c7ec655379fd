// What physics needs to know about poses in the object tree.
#pragma once

#include "runtime/object/Object.h"

// For each of an object's axes -1 where its own scale and those above it mirror it, else 1.
Vec3 MirrorOf(const Object& object);
// Between the space of a parent, which may be none, and the world. Below a mirror things turn the other way.
Quat RotationToWorld(const Object* parent, Quat local);
Quat RotationToLocal(const Object* parent, Quat world);

// A component that makes its object show an interpolated pose between physics steps. Object::SetParent asks
// for the true one, which would otherwise be lost.
class InterpolatedPose {
public:
    // `goOn`: interpolation may resume, as the object stays where it is in the tree.
    virtual void ShowTruePose(bool goOn) = 0;

protected:
    ~InterpolatedPose() = default;
};
