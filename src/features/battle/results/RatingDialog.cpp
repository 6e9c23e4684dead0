/*
 * Provides the steps that the result dialogs share: choosing the banner, filling team cards,
 * looking up maximum health, popping a panel in and shaking a camera. The data comes from the
 * player's data at the time of the call. Derived classes put these steps in order and report the
 * end through onShownAnimCompleted.
 */
#include "features/battle/results/RatingDialog.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/motion/Motion.h"
#include "features/partners/UIBuddyShowItem.h"
#include "gamedata/PlayerData.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RatingDialog, IsWon)

void RatingDialog::ShowOutcome(SceneObject& victory, SceneObject& defeat) const {
    GetSceneObject().SetLocalScale(Vec3(1));
    victory.SetActive(IsWon);
    defeat.SetActive(!IsWon);
}

void RatingDialog::ShowTeam(const std::string& teamName, const std::vector<Ref<UIBuddyShowItem>>& cards,
                            const Delegate<void(size_t, const std::string&)>& onFilled) {
    std::vector<std::string> heroIds;
    for (const Value& member : Dot::Array("userTeam." + teamName + ".team_info", GetPlayerData())) {
        const std::string heroId = Dot::String("hero_id", member, "");
        // Members without an id leave no gap: the ids "a", "" and "b" fill cards 0 and 1. Members
        // beyond the last card are dropped.
        if (!heroId.empty() && heroIds.size() < cards.size()) heroIds.push_back(heroId);
    }
    ShowFirst(cards, std::ssize(heroIds));
    for (size_t slot = 0; slot < heroIds.size(); ++slot) {
        const auto* hero = Dot::Find("heroStats." + heroIds[slot], GetPlayerData()).As<Table>();
        if (!hero) {
            Debug::LogError("not hero data for heroid={0}", heroIds[slot]);
            // The card stays visible, but onFilled isn't called, so callers must hide their own
            // parts for this slot beforehand.
            continue;
        }
        cards[slot]->ShowUI(*hero);
        onFilled(slot, heroIds[slot]);
    }
}

double RatingDialog::GetHp(const std::string& heroId, bool isHero) {
    const auto attributes = BuddyAttributesManager::GetAttributsByBuddyInventoryID("heroStats." + heroId, isHero);
    return attributes ? attributes->m_MaxHP : 0;
}

Task RatingDialog::PopIn(Ref<SceneObject> panel, float fromY, float toY) {
    panel->SetActive(true);
    panel->SetLocalPosition({0, fromY, 0});
    panel->SetLocalScale({0.01f, 0.01f, 1});
    ScaleTo(*panel, Vec3(1), {.seconds = 0.2f});
    // Scaling takes 0.2 of these 0.5 seconds, so the panel rests at fromY for about 0.3 seconds
    // before it moves.
    co_await Seconds(0.5f);
    co_await MoveTo(*panel, {0, toY, 0}, {.seconds = 0.2f, .local = true});
}

// Each offset counts from the rest position, not from the previous offset. The rest position is
// read at the start, so two jolts of one camera must not overlap, or the second would keep a
// shifted position. The parameters are copies because the coroutine outlives the call. The camera
// is checked again after each wait, as it may be gone by then.
static Task Jolt(Ref<SceneObject> camera, std::vector<Vec3> offsets) {
    const Vec3 rest = camera->GetLocalPosition();
    for (const Vec3& offset : offsets) {
        if (camera) camera->SetLocalPosition(rest + offset);
        co_await EndOfFrame();
    }
    if (camera) camera->SetLocalPosition(rest);
}

Task RatingDialog::DoUICameraShake(Ref<SceneObject> camera, std::vector<Vec3> offsets, float delay) {
    co_await Seconds(delay);
    const UIHierarchyHelper* ui = UIHierarchyHelper::Instance();
    if (!camera && ui && ui->MainUICamera) camera = &ui->MainUICamera->GetSceneObject();
    // Independent of the dialog, so that the camera returns to its position even if the dialog closes.
    if (camera) engine::StartTask(Jolt(camera, offsets));
}

}  // namespace game
