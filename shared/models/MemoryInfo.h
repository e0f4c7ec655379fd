// What the device has left.
#pragma once

namespace Ostrevan::Shared::Models {

struct MemoryInfo {
    // -1 when the device does not say.
    static int freeMemoryMB();
};

} // namespace Ostrevan::Shared::Models
