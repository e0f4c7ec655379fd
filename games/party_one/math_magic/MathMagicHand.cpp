// A child who works each statement out in its head: longer ones, products and quotients take longer, and one
// in twelve comes out wrong.
#include "games/party_one/math_magic/MathHandler.h"

namespace Ostrevan::Brisolas::MathMagic {

class MathMagicHand : public Hand {
    void Play() override {
        if (!math_) math_ = TheWorld().Find<MathHandler>();
        if (!isOpen_.See(Button() != nullptr) || !Button()) {
            decidedAt_.reset();
        } else if (!decidedAt_) {
            decidedAt_ = Now() + SecondsFor(math_->fullTaskText);
            believes_ = math_->CheckAnswerIsCorrect() != random.Chance(1 / 12.0f);
        } else if (believes_ && IsTime(*decidedAt_)) {
            Tap(Button());
        }
    }

    float SecondsFor(const std::string& statement) {
        const bool isFromTables = statement.find_first_of("*/") != std::string::npos;
        return (0.15f * statement.size() + (isFromTables ? 0.4f : 0)) * random.Float(0.6f, 1.4f);
    }

    Ref<MathHandler> math_;
    Reaction<bool> isOpen_;
    std::optional<double> decidedAt_;
    bool believes_ = false;
};
static const Hands::Of<MathMagicHand> mathMagicHand("MathMagic");

} // namespace Ostrevan::Brisolas::MathMagic
