// Writes a text in the device's language onto the label or the text in the world on its object:
//
//   Label: {size: 60}
//   Traduzione_UI: {assetTraduzione: {en: Play, it: Gioca}}
#pragma once

#include "framework/text/StringaTradotta.h"
#include "runtime/object/Component.h"

class Traduzione_UI : public Component {
public:
    StringaTradotta assetTraduzione;
    bool toUpperCase = false;

    // By itself once, when it is created; whoever changes the texts calls it again.
    void Traduci();

    void OnCreated() override { Traduci(); }
};
