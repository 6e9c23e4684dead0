#pragma once

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace game {

struct UIBuddyShowParam {
    /// Has "template_id" (the character's id), "name", "init_star" and "convert".
    Table buddyData;
    /// Called after the screen has closed.
    QZ::Action<> onClose;
};

/// "UIBuddyShow": presents a partner that was just drawn. Opened with a UIBuddyShowParam.
class UIBuddyShowContoller : public UIController {
    DESCRIBE(UIBuddyShowContoller, UIController)
public:
    Ref<TextureWidget> m_LobbyTexture;
    Ref<Sprite> m_InventoryViewBG;
    Ref<Sprite> m_AttributeLogo;
    Ref<Label> m_NameLabel;
    // These effects play while they are active.
    Ref<SceneObject> m_2StarFx;
    Ref<SceneObject> m_3StarFx;
    Ref<SceneObject> m_LongFx;

    /// Shows whether the partner is new, or was converted to shards.
    Ref<Label> m_ConvertLabel;
    /// The id of a text with placeholders for the name and the number of shards.
    std::string m_ConvertStr;
    /// The number of shards for a partner with 1, 2, 3… initial stars.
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
