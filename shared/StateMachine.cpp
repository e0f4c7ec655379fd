/*
 * Logs a refused transition as a warning with the machine's name, the wanted state, the current
 * one and the expected one.
 */
#include "shared/StateMachine.h"

#include "runtime/base/Text.h"
#include "shared/log/Log.h"

void Ostrevan::Shared::WarnOfWrongState(std::string_view machine, std::string_view to,
                                        std::string_view current, std::string_view from) {
    Log::Warning(
        Format("{0}: Wrong state when going to {1}: {2} instead of {3}", machine, to, current, from));
}
