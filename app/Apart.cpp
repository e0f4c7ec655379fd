/*
 * Runs numbered pieces of work in forked children, at most a given number at once. A single loop
 * both starts and reaps: while pieces are left and there is room it forks, otherwise it blocks
 * until some child ends. The map from pid to piece then tells whose end to report.
 */
#include "app/Apart.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

static double Seconds(timeval time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; }

void WorkApart(std::size_t count, int jobs, const Callback<void(std::size_t)>& work,
               const Callback<void(std::size_t, const ApartEnd&)>& end) {
    const std::size_t most = jobs > 0 ? std::size_t(jobs) : std::max(1u, std::thread::hardware_concurrency());
    std::map<pid_t, std::size_t> running;
    for (std::size_t next = 0; next < count || !running.empty();) {
        if (next < count && running.size() < most) {
            const pid_t child = fork();
            if (child == 0) {
                work(next);
                // Leaves without the exit handlers and stream flushes that the child has copied
                // from its parent.
                _exit(0);
            }
            if (child > 0)
                running[child] = next;
            else
                end(next, {std::string("no process: ") + std::strerror(errno)});
            ++next;
            continue;
        }
        int status = 0;
        rusage usage = {};
        const pid_t child = wait4(-1, &status, 0, &usage);
        if (child < 0 && errno != EINTR) throw std::system_error(errno, std::generic_category(), "wait4");
        const auto ended = running.extract(child);
        // An interrupted wait gives -1, which is no key here, so the loop simply waits again.
        if (!ended) continue;
        const char* crash = status == 0 ? "" : WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "crashed";
        end(ended.mapped(), {crash, Seconds(usage.ru_utime) + Seconds(usage.ru_stime)});
    }
}
