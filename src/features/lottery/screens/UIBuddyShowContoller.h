#pragma once

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace game {

struct UIBuddyShowParam {
    /// With "template_id" (the character's id), "name", "init_star" and "convert".
    Table buddyData;
    /// Called once the screen has closed.
    QZ::Action<> onClose;
};

/// Presents a partner that was just drawn ("UIBuddyShow"); opened with a UIBuddyShowParam.
class UIBuddyShowContoller : public UIController {
    DESCRIBE(UIBuddyShowContoller, UIController)
public:
    Ref<TextureWidget> m_LobbyTexture;
    Ref<Sprite> m_InventoryViewBG;
    Ref<Sprite> m_AttributeLogo;
    Ref<Label> m_NameLabel;
    // These play while they are shown.
    Ref<SceneObject> m_2StarFx;
    Ref<SceneObject> m_3StarFx;
    Ref<SceneObject> m_LongFx;

    /// Says whether the partner is new, or was turned into shards.
    Ref<Label> m_ConvertLabel;
    /// The id of a text that takes the name and the number of shards.
    std::string m_ConvertStr;
    /// The shards by the partner's first stars, from 1.
    std::vector<int32_t> m_ConvertRate;

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void ShowPartner(const Table& partner);
    void ShowConversion(const Table& partner);
    void CreateBuddyModel(const std::string& characterId);

    QZ::Action<> onClose;
    Ref<UI3DLobby> Lobby;
};

}  // namespace game
