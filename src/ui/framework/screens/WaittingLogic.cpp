/*
 * Fills in both players from the fight's data, then goes through two stages. While this game
 * loads, OnFrame only moves the loading text, without a time limit. OnCombatViewLoaded switches to
 * the other label and starts the clock for the other player. SetWaiting keeps the flag, the clock
 * and the two labels in step, so the stage should change only through it.
 */
#include "ui/framework/screens/WaittingLogic.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "service/Hub.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WaittingLogic, TextureResources, Models, selfLabel, enemyLabel, selfTex, enemyTex, LoadLabel,
                 WaitLabel)

void WaittingLogic::SetWaittingScreen(const Value& payload) {
    if (payload.IsNone()) return Debug::LogError("payload is null!!!");
    SetPlayerInfo(Dot::Find("combat.challengerTeams[0].team[0]", payload), *selfTex, *selfLabel);
    SetPlayerInfo(Dot::Find("combat.defenderBatches[0].team[0]", payload), *enemyTex, *enemyLabel);
    SetWaiting(false);
}

void WaittingLogic::SetPlayerInfo(const Value& data, TextureWidget& texture, Label& label) const {
    label.SetText(Dot::String("name", data, ""));
    // An unknown model gives the length of Models as its index. With as many portraits as models
    // that lies past the end, and the picture is cleared.
    const auto index = static_cast<size_t>(std::ranges::find(Models, Dot::String("model", data, "")) - Models.begin());
    texture.SetTexture(index < TextureResources.size() ? LoadAsset<Texture>(TextureResources[index]) : nullptr);
}

void WaittingLogic::SetWaiting(bool value) {
    isWaitingForOther = value;
    waitTimer = 0;
    LoadLabel->GetSceneObject().SetActive(!value);
    WaitLabel->GetSceneObject().SetActive(value);
}

void WaittingLogic::OnCombatViewLoaded() {
    SetWaiting(true);
}

void WaittingLogic::OnFrame() {
    if (!isWaitingForOther) return LoadLabel->SetText(loadingText.Next());
    constexpr float kPatience = 45;
    waitTimer += GetClock().delta;
    if (waitTimer < kPatience)
        return WaitLabel->SetText(Localizer::Format("ID_WAITING_FOR_OPPONENT", static_cast<int>(waitTimer)));
    // Starts over so that a screen that stays up logs the timeout again only after another 45
    // seconds, not in every frame.
    waitTimer = 0;
    Debug::LogError("WaittingLogic.Update: waitting timedout");
    const std::string error = Localizer::GetString("ID_COMBAT_CONNECTION_LOST");
    if (Lumox::Hub::Exists()) Lumox::Hub::Instance().FatalError(error, true);
}

Task WaittingLogic::OnRemoveFromStack() {
    Destroy(&GetSceneObject());
    co_return;
}

}  // namespace game
