#include "runtime/base/StackTrace.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

std::string StackTrace() {
    void* calls[32];
    const int count = backtrace(calls, std::size(calls));
    std::string text;
    for (int i = 1; i < count; ++i) {
        Dl_info info = {};
        if (!dladdr(calls[i], &info) || !info.dli_fname) continue;
        // Addresses count from the start of the file, so that the same place gives the same line in every
        // run.
        char place[32];
        std::snprintf(place, sizeof place, "+0x%zx", size_t((char*)calls[i] - (char*)info.dli_fbase));
        int failed = 1;
        char* name =
            info.dli_sname ? abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &failed) : nullptr;
        const std::string file = info.dli_fname;
        if (!text.empty()) text += '\n';
        text += failed ? info.dli_sname ? info.dli_sname : "?" : name;
        text += " (" + file.substr(file.rfind('/') + 1) + place + ")";
        std::free(name);
    }
    return text;
}
