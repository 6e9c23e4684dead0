#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace engine {
class PlayTween;
class TextWidget;
}  // namespace engine

namespace game {

class DialogueTextureCmp;
class ParticleSystemUIComponent;

/// Celebrates the player's level-ups, one after the other: the view "LevelUpView".
class UILevelUpController : public UIController {
    DESCRIBE(UILevelUpController, UIController)
public:
    Ref<DialogueTextureCmp> m_Icon;
    Ref<TextWidget> m_Level;
    // The lead hero's values at the former level, and what each level adds.
    Ref<TextWidget> m_Hp, m_PATK, m_PDEF, m_MATK, m_MDEF;
    Ref<TextWidget> m_Hp_Add, m_PATK_Add, m_PDEF_Add, m_MATK_Add, m_MDEF_Add;
    Ref<PlayTween> m_Tweeners;
    Ref<ParticleSystemUIComponent> m_Fx;

    /// The screen is open, or about to open.
    static bool IsLevelUpShow();
    /// Opens the screen if a level-up waits, unless the loading screen is up.
    static void ProcessLevelUp();
    /// The same, also behind the loading screen.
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

    /// This screen has lifted the guide's input block.
    bool mSaveBlock = false;
};

}  // namespace game
