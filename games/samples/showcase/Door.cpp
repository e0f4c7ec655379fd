#include "framework/hub/CaricatoreSceneAsync.h"
#include "games/common/Game.h"

namespace Ostrevan::Samples {

// Leads from the pages, which are interface, to a scene of things in the world, and back.
class Door : public Component {
public:
    std::string scene;
    std::vector<Ref<Object>> pages; // hidden meanwhile

    void Pass() {
        if (isOpen_) return Show(false);
        if (!loader_)
            loader_ = RastelFramework::CaricaScenaAsync(scene, *this, true, true, [this] { Show(true); });
    }
    void OnDisabled() override { Unload(); }

private:
    void Show(bool isOpen) {
        if (!isOpen) Unload();
        isOpen_ = isOpen;
        for (const Ref<Object>& page : pages) page->SetActive(!isOpen);
    }
    void Unload() {
        if (std::exchange(isOpen_, false) && TheWorld().Root().Find(scene))
            RastelFramework::UnloadScena(scene);
        loader_ = nullptr;
    }

    std::shared_ptr<CaricatoreSceneAsync> loader_;
    bool isOpen_ = false;
};

DESCRIBE(Door, Component) {
    FIELDS(scene, pages);
    OPERATIONS(Pass);
}

} // namespace Ostrevan::Samples
