/*
 * Asks the device service; a failure is logged and leaves the starting value.
 */
#include "shared/models/MemoryInfo.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

int Ostrevan::Shared::Models::MemoryInfo::freeMemoryMB() {
    int free = -1;
    LogFailure([&] { free = services->device->FreeMemoryMB(); });
    return free;
}
