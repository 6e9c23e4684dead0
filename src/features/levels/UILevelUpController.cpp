/*
 * Opens the level-up screen when an "xp" level-up is pending and fills it with the lead hero's
 * attributes. The hooks call ProcessLevelUp, which requests the view; once on the stack, the
 * screen fetches a level-up, and each press of the cancel button fetches another until none is
 * left. The flag isShown joins the static and the instance side: it is set before the view is
 * requested, and cleared when the screen leaves the stack or is destroyed without being open.
 */
#include "features/levels/UILevelUpController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "service/Hooks.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hooks/LevelUpHooks.h"
#include "ui/common/heroes/AttributesData.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/textures/DialogueTextureCmp.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UILevelUpController, m_Icon, m_Level, m_Hp, m_PATK, m_PDEF, m_MATK, m_MDEF, m_Hp_Add, m_PATK_Add,
                 m_PDEF_Add, m_MATK_Add, m_MDEF_Add, m_Tweeners, m_Fx, OnCancelButtonClick)

constexpr char kCategory[] = "xp";

// Set as soon as the screen is requested, not when it appears. A second request does nothing while
// the first still waits in the queue.
static Global<bool> isShown(Lifetime::Account);

bool UILevelUpController::IsLevelUpShow() {
    return *isShown;
}

// The show hook uses the overload that gives up during a loading screen. The queue hook passes
// true and skips that check, so its screen can wait for its turn.
static const QZ::Lumox::HubStart link("UILevelUpController", [](const QZ::Lumox::Config&) {
    LevelUpHooks& hooks = GetLevelUpHooks();
    hooks.show = [] { UILevelUpController::ProcessLevelUp(); };
    hooks.queue = [] { UILevelUpController::ProcessLevelUp(true); };
});

void UILevelUpController::ProcessLevelUp() {
    if (!UIStack::Instance()->IsLoadingScreenUp()) ProcessLevelUp(false);
}

void UILevelUpController::ProcessLevelUp(bool isqueue) {
    // Only asks whether there is a level-up. ShowNextLevelUp gets it later, when the screen is on
    // the stack.
    if (*isShown || !Lumox::LevelRewardsManager::Instance().GetNextLevelUpNotMove(kCategory)) return;
    *isShown = true;
    GlobalMenuManager::Instance()->Open("LevelUpView", {}, isqueue);
}

bool UILevelUpController::ShowNextLevelUp() {
    const auto levelUp = Lumox::LevelRewardsManager::Instance().GetNextLevelUp(kCategory);
    if (levelUp) ShowLevelUp(levelUp->NewLevel);
    return levelUp.has_value();
}

Task UILevelUpController::OnAddToStack() {
    co_await Super::OnAddToStack();
    ShowNextLevelUp();
}

Task UILevelUpController::OnRemoveFromStack() {
    *isShown = false;
    DestroySelf();
    co_return;
}

void UILevelUpController::OnDestroyed() {
    // Loading screens destroy queued screens without opening them.
    if (!IsOpen()) *isShown = false;
    Super::OnDestroyed();
}

void UILevelUpController::OnFocus() {
    Super::OnFocus();
    mSaveBlock.Begin();
}

// With three pending level-ups, the first is shown on opening, two presses show the others, and
// the third press ends the block begun in OnFocus and closes the screen.
void UILevelUpController::OnCancelButtonClick() {
    if (ShowNextLevelUp()) return;
    mSaveBlock.End();
    Close();
}

void UILevelUpController::ShowLevelUp(int32_t level) {
    CorvaneAudio::PostEvent("UI/LevelUp", true, &GetSceneObject());
    m_Level->SetText(Localizer::Format("ID_LEVEL_UP", level));
    PrepareDataByPos("buddyinventory.pos0", level);
}

/// Logs an error and returns an empty text if there is no value at the path.
static std::string ReadRequired(const std::string& path) {
    // Callers take an empty text as a failure. A value that is present but empty therefore stops
    // them too, only without a log entry.
    const Value found = Dot::Find(path, GetPlayerData());
    if (!found.IsNone()) return found.ToText();
    Debug::LogError("DataLookupsCache did nt has {0}", path);
    return "";
}

// The value read here is itself a path: PrepareData appends ".template_id" to it. If it is empty,
// neither the tweens nor the effect play.
void UILevelUpController::PrepareDataByPos(const std::string& pos, int32_t level) {
    const std::string heroPath = ReadRequired(pos + ".buddy.buddyid");
    if (heroPath.empty()) return;
    PrepareData(heroPath, level);
    m_Tweeners->Play(true);
    if (m_Fx) m_Fx->Play();
}

// Level 10 passes 9 to the calculation. The lower limit of 1 makes levels 0 and 1 both pass 0,
// never a negative number. The casts drop fractions, so 123.9 is shown as 123.
static void ShowAttribute(TextWidget& value, TextWidget& gain, double base, double increment, int32_t level) {
    value.SetText(ToText(
        static_cast<int64_t>(BuddyAttributesManager::CalcBaseAttribute(base, increment, std::max(level, 1) - 1))));
    gain.SetText("[00FF00]+" + ToText(static_cast<int64_t>(BuddyAttributesManager::CalcBaseAttributeInc(increment))));
}

// All lookups that can end the method come before the first widget is set. If the template id or
// the hero is missing, the texts and the icon keep what they had.
void UILevelUpController::PrepareData(const std::string& dataID, int32_t level) {
    const std::string templateId = ReadRequired(dataID + ".template_id");
    if (templateId.empty()) return;
    const CharacterTemplateManager& heroes = CharacterTemplateManager::Instance();
    const auto hero = heroes.GetHeroStat(templateId);
    if (!hero) return Debug::LogError("CharacterTemplateManager did nt has {0}", templateId);

    AttributesData stats;
    stats.SetDataByBuddy(*hero);
    ShowAttribute(*m_Hp, *m_Hp_Add, stats.m_MaxHP, stats.m_Inc_MaxHP, level);
    ShowAttribute(*m_PATK, *m_PATK_Add, stats.m_PATK, stats.m_Inc_PATK, level);
    ShowAttribute(*m_PDEF, *m_PDEF_Add, stats.m_PDEF, stats.m_Inc_PDEF, level);
    ShowAttribute(*m_MATK, *m_MATK_Add, stats.m_MATK, stats.m_Inc_MATK, level);
    ShowAttribute(*m_MDEF, *m_MDEF_Add, stats.m_MDEF, stats.m_Inc_MDEF, level);
    // A missing info entry isn't an error here: the attributes are already shown, and the icon
    // falls back to a fixed sprite.
    const auto info = heroes.GetHeroInfo(hero->character_id);
    m_Icon->SetSpriteName(info ? info->icon + "_Half" : "Header_Zimei_Half");
}

void UILevelUpController::Test() {
    m_Tweeners->Play(true);
}

}  // namespace game
