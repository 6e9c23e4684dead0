#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "features/guide/MaskPause.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace engine {
class PlayTween;
class TextWidget;
}  // namespace engine

namespace game {

class DialogueTextureCmp;
class ParticleSystemUIComponent;

/// "LevelUpView": shows the player's level-ups, one after the other.
class UILevelUpController : public UIController {
    DESCRIBE(UILevelUpController, UIController)
public:
    Ref<DialogueTextureCmp> m_Icon;
    Ref<TextWidget> m_Level;
    // The lead hero's attributes at the previous level, and the increase per level.
    Ref<TextWidget> m_Hp, m_PATK, m_PDEF, m_MATK, m_MDEF;
    Ref<TextWidget> m_Hp_Add, m_PATK_Add, m_PDEF_Add, m_MATK_Add, m_MDEF_Add;
    Ref<PlayTween> m_Tweeners;
    Ref<ParticleSystemUIComponent> m_Fx;

    /// True if the screen is open or queued.
    static bool IsLevelUpShow();
    /// Opens the screen if there is a new level-up, but not during a loading screen.
    static void ProcessLevelUp();
    /// Opens the screen if there is a new level-up. If isqueue is true, it waits for its turn in the UI stack's queue.
    static void ProcessLevelUp(bool isqueue);

    void ShowLevelUp(int32_t level);
    void PrepareDataByPos(const std::string& pos, int32_t level);
    void PrepareData(const std::string& dataID, int32_t level);
    void Test();

    bool ShowUIBlocker() const override { return true; }
    bool CanAutoBackstack() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnCancelButtonClick() override;
    void OnDestroyed() override;

private:
    bool ShowNextLevelUp();

    MaskPause mSaveBlock;
};

}  // namespace game
