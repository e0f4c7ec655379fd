#include "runtime/base/StackTrace.h"

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <mutex>
#include <sys/wait.h>
#include <unistd.h>
#include <unordered_map>

// "Game::Start() (brisolas+0x12ab)", or nothing for a call of no file.
static std::string Describe(void* call) {
    Dl_info info = {};
    if (!dladdr(call, &info) || !info.dli_fname) return {};
    // Addresses count from the start of the file, so that the same place gives the same line in every run.
    char place[32];
    std::snprintf(place, sizeof place, "+0x%zx", size_t((char*)call - (char*)info.dli_fbase));
    int failed = 1;
    char* name = info.dli_sname ? abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &failed) : nullptr;
    const std::string file = info.dli_fname;
    std::string text = failed ? info.dli_sname ? info.dli_sname : "?" : name;
    text += " (" + file.substr(file.rfind('/') + 1) + place + ")";
    std::free(name);
    return text;
}

std::string StackTrace() {
    // A name takes long to find, and most errors come from the same few places. Never destroyed, as errors
    // are logged up to the very end.
    static std::mutex mutex;
    static auto& known = *new std::unordered_map<void*, std::string>();
    void* calls[32];
    const int count = backtrace(calls, std::size(calls));
    const std::scoped_lock lock(mutex);
    std::string text;
    for (int i = 1; i < count; ++i) {
        const auto [line, isNew] = known.try_emplace(calls[i]);
        if (isNew) line->second = Describe(calls[i]);
        if (!text.empty() && !line->second.empty()) text += '\n';
        text += line->second;
    }
    return text;
}

// ---- Crashes ----

// The sanitizers report them better.
#if !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
// Where programs lie that were built here, and the developer's tools too.
static bool IsInBuildFolder(const std::string& file) {
    return access((file.substr(0, file.rfind('/') + 1) + "CMakeCache.txt").c_str(), F_OK) == 0;
}

// The line of the innermost call that is ours.
static void TellLine() {
    void* calls[16];
    Dl_info own = {}, info = {};
    dladdr((void*)&TellLine, &own);
    // After this function, its caller and the system's call of that one. Those further out are about to go on
    // behind their call, which may be in the next line or function.
    constexpr int innermost = 3;
    for (int i = innermost, count = backtrace(calls, std::size(calls)); i < count; ++i) {
        char* const at = static_cast<char*>(calls[i]) - (i > innermost);
        if (!dladdr(at, &info) || info.dli_fbase != own.dli_fbase) continue;
        char place[32];
        std::snprintf(place, sizeof place, "%#zx", size_t(at - (char*)info.dli_fbase));
        if (!IsInBuildFolder(info.dli_fname)) return;
        const pid_t child = fork();
        if (child == 0) {
            dup2(STDERR_FILENO, STDOUT_FILENO);
            close(STDERR_FILENO);
            execlp("addr2line", "addr2line", "-Cpfsie", info.dli_fname, place, nullptr);
            _exit(1);
        }
        if (child > 0) waitpid(child, nullptr, 0);
        return;
    }
}

static void TellCrash(int signal) {
    std::signal(signal, SIG_DFL);
    alarm(5); // ends it when the memory is too broken for what follows
    std::fprintf(stderr, "%s in\n", strsignal(signal));
    TellLine();
    std::fprintf(stderr, "%s\n", StackTrace().c_str());
    std::raise(signal);
}

// In every program, tests included. On a stack of its own, since endless recursion leaves none of the usual
// one.
static const bool crashesAreTold = [] {
    static char stack[256 * 1024];
    const stack_t own = {.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
    sigaltstack(&own, nullptr);
    struct sigaction action = {};
    action.sa_handler = TellCrash;
    action.sa_flags = SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGFPE, SIGBUS, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
    return true;
}();
#endif
