/*
 * Listens for touches and taps and passes the target of either to Select, which compares it with
 * the component's own object. The info bar doubles as the selection state: while it exists, this
 * player counts as selected.
 */
#include "dungeon/overworld/SelectablePlayerComponent.h"

#include "dungeon/overworld/HeroBar.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "engine/base/Describe.h"
#include "shell/boot/Outline.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(SelectablePlayerComponent)

void SelectablePlayerComponent::OnCreated() {
    EventManager::AddListener(this, &SelectablePlayerComponent::OnTouchStart);
    EventManager::AddListener(this, &SelectablePlayerComponent::OnTap);
}

void SelectablePlayerComponent::OnDisabled() {
    EventManager::RemoveListener(this, &SelectablePlayerComponent::OnTouchStart);
    EventManager::RemoveListener(this, &SelectablePlayerComponent::OnTap);
    Destroy(_playerInfoBar.Get());
}

void SelectablePlayerComponent::Select(const SceneObject* touched) {
    if (touched != &GetSceneObject()) {
        // A player that isn't selected leaves the outline alone, since it may belong to another
        // one.
        if (!_playerInfoBar) return;
        Destroy(_playerInfoBar.Get());
        _playerInfoBar = nullptr;
        SetOutlineTarget(nullptr, eOutlineColor::Friendly);
    } else if (!_playerInfoBar) {
        // A tap that follows a touch on the same player finds the bar open and changes nothing.
        OpenBar();
        SetOutlineTarget(&GetSceneObject(), eOutlineColor::Friendly);
    }
}

void SelectablePlayerComponent::OpenBar() {
    auto* hud = UIHierarchyHelper::Instance();
    if (hud) _playerInfoBar = hud->LoadAndPlace(HeroBar::TemplatePath, eUIType::HUD_Static, ScreenSide::Bottom);
    auto* bar = _playerInfoBar ? _playerInfoBar->GetBelow<HeroBar>() : nullptr;
    const auto* player = OverworldInfoHandler::Instance().GetOverworldPlayerInfo(&GetSceneObject());
    // The bar gets its content only if the overworld knows a player for this object.
    if (bar && player) bar->Show(player->Id(), player->Name());
}

}  // namespace game
