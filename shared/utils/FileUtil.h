#pragma once

#include "runtime/base/DateTime.h"

#include <optional>
#include <string>

namespace Ostrevan::Shared::Utils {

struct FileUtil {
    // The latest change (UTC) to any file in a folder and those below; never, if there is none.
    static DateTime GetLastWriteTimeUtcOfAnyFile(const std::string& path);

    // A text of the content, without white space at its ends; none if it is missing. It is found by its name
    // alone: neither the folder nor the ending counts, though an ending must be there.
    static std::optional<std::string> LoadTextFile(const std::string& resourcesBasePath,
                                                   const std::string& fileName);
};

} // namespace Ostrevan::Shared::Utils
