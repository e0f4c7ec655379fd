/*
 * Spoils a random part of the service answers before the start, then makes the player leave now
 * and then during the run. Both methods draw from one seeded generator, so the same calls in the
 * same order repeat the same faults.
 */
#include "app/HostileAnswers.h"

#include "runtime/services/WorldServices.h"

static constexpr double PATIENCE = 30;

void HostileAnswers::Tell() {
    static constexpr const char* answers[] = {"fail broken",
                                              "never",
                                              "",
                                              "nan",
                                              "-1e30",
                                              "1e30",
                                              "ok",
                                              "thread ok",
                                              "\xff\t{",
                                              "after 20",
                                              "after 2 never",
                                              "once never",
                                              "once fail broken"};
    // Some seeds have a single fault, others are at odds with everything.
    const float share = random_.Float(0, 1) * random_.Float(0, 1);
    // Draws of 0.5 and 0.4 give a share of 0.2, so about one question in five is told an answer
    // here.
    for (const std::string& question : services->answers.Questions())
        if (random_.Chance(share))
            services->answers.Tell(question + " " + answers[random_.Int(0, int(std::size(answers)))]);
}

void HostileAnswers::LeaveAndComeBack() {
    World& world = TheWorld();
    if (world.clock.unscaledNow < leavesAt_) return;
    // Zero marks the first call, which only plans: at second 5 it sets 35, and the first leave
    // comes then.
    if (leavesAt_ > 0) {
        world.SetPaused(true);
        world.Sleep(random_.Float(0.1f, 3));
        world.SetPaused(false);
    }
    leavesAt_ = world.clock.unscaledNow + PATIENCE;
}
