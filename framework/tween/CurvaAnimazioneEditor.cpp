/*
 * Registers the component's two fields and two operations, and passes its curve on to
 * StampaCurvaAnimazione.
 */
#include "framework/tween/CurvaAnimazioneEditor.h"

#include "framework/hub/Texts.h"
#include "runtime/object/Describe.h"

DESCRIBE(CurvaAnimazioneEditor, Component) {
    FIELDS(curva, curvaAnimazione);
    OPERATIONS(AggiornaListaKeyframe, CaricaCurva);
}

void CurvaAnimazioneEditor::Stampa() const { RastelFramework::StampaCurvaAnimazione(curva); }
