/*
 * Registers the checkpoint's number as a field that content can set.
 */
#include "games/party_two/racing/CheckpointMacchinina.h"

namespace Ostrevan::Brisolas::Macchinina {

DESCRIBE(CheckpointMacchinina, Component) { FIELDS(numeroCheckPoint); }

} // namespace Ostrevan::Brisolas::Macchinina
