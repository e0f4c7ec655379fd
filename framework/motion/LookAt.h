// Turns its object so that one of its axes points away from another object, or towards it with `invertiAsse`.
#pragma once

#include "framework/hub/Scalars.h"
#include "runtime/object/Component.h"

class LookAt : public Component {
public:
    bool guardaCamera = false; // the main camera is the target
    Ref<Object> target;
    bool allineaAsseTarget = false; // looks the same way as the target
    Asse asseLocalUp = Asse::Z;     // the axis that points
    bool soloOnStart = false;
    bool invertiAsse = false;
    bool x = false, y = false, z = false; // coordinates in which the target counts as level with the object
    bool eseguiInEditMode = true;         // only matters to an editor

    void Look();
    // A component always knows its object, so there is nothing to look up.
    void PrendiReferences() {}
    void OnStarted() override;
    void OnLateFrame() override;
};
