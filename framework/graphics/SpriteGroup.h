// Colours and fades all sprites below an object at once, and gives them their own colours back.
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class SpriteRenderer;

class SpriteGroup : public Component {
public:
    float alfa = 1;
    Color colore;
    // Where the content names none, all that are there when it is first seen; until then it colours nothing.
    std::vector<Ref<SpriteRenderer>> listaSpriteRenderer;
    std::vector<Color> coloriIniziali;

    // Takes all sprites of the object and of what is switched on below it.
    void PrendiChildren();
    void ImpostaValoriIniziali();
    void ReimpostaValoriIniziali();
    // Keeps each sprite's own tone.
    void SetAlfa(float value);
    void SetColore(Color value);
    // Apply the fields.
    void SetAlfaEditor() { SetAlfa(alfa); }
    void SetColoreEditor() { SetColore(colore); }

    void OnCreated() override;
};
