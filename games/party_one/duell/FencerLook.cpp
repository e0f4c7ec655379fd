// Who holds a saber: cheers at a cut, gets the juice in the face when too late, and is dizzy after a failed
// strike. It changes no outcome.
#include "games/common/FloatingTexts.h"
#include "games/common/WalkerLook.h"
#include "games/party_one/duell/Effects.h"
#include "games/party_one/duell/ItemsController.h"
#include "games/party_one/duell/SaberController.h"

namespace Ostrevan::Brisolas::Duell {

class FencerLook : public Component {
public:
    Ref<SaberController> saber;
    Ref<ItemsController> items;
    Ref<WalkerLook> figure;
    Ref<SortingGroup> group;
    Ref<FloatingTexts> texts;
    Ref<Object> pointPlace; // where "+1" shows
    Ref<EffectsController> effects;
    Ref<SpriteRenderer> juice; // on its face

    void OnStarted() override {
        order_ = group->order;
        size_ = figure->object.LocalScale().x;
        saber->Blade().OnCutTriggered.Add({this, &FencerLook::OnCut});
        effects->onJuice.Add({this, &FencerLook::OnJuice});
        items->OnCreatedNewItem.Add({this, &FencerLook::OnNewItem});
    }

    void OnFrame() override {
        using enum Face::Mood;
        figure->isDizzy = saber->_saberFailResetAnimation.IsRunning();
        figure->face->mood = hasCut_                                            ? Cheer
                             : saber->_saberTrail->IsActive()                   ? Strain
                             : saber->IsAnimating() || juice->object.IsActive() ? Pout
                                                                                : Calm;
    }

private:
    void OnCut(SaberType) {
        SetHasCut(true);
        texts->Show("+1", figure->player, pointPlace->Position());
    }

    void OnJuice(SaberType winner) {
        if (winner == saber->_saberType) return; // partners stay clean
        juice->object.SetActive(true);
        juice->color = Lerp(effects->_fruitSplashVFX->startColor.At(0), Color(1, 1, 1), 0.25f);
        juice->object.SetLocalScale(0.3f);
        RastelTween::Scala(juice->object, 1, 0.2f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    }

    void OnNewItem() {
        juice->object.SetActive(false);
        if (hasCut_) SetHasCut(false);
    }

    // Often all lunge at once, so the one who scored swells and comes to the front.
    void SetHasCut(bool hasCut) {
        hasCut_ = hasCut;
        group->order = order_ + (hasCut ? 1 : 0);
        RastelTween::Scala(figure->object, size_ * (hasCut ? 1.3f : 1), 0.15f)
            ->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
    }

    bool hasCut_ = false; // the fruit that lies on the block
    int order_ = 0;
    float size_ = 1;
};

DESCRIBE(FencerLook, Component) { FIELDS(saber, items, figure, group, texts, pointPlace, effects, juice); }

} // namespace Ostrevan::Brisolas::Duell
