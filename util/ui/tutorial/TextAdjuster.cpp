/*
 * Makes the player and both sequences available as fields in templates.
 */
#include "util/ui/tutorial/TextAdjuster.h"

#include "runtime/object/Describe.h"

DESCRIBE(Ostrevan::Tutorials::Ludo::TextAdjuster, Component) {
    FIELDS(sequencePlayer, sequenceOnePieceToEndToWin, sequenceFourPiecesToEndToWin);
}
