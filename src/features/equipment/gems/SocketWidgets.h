#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "service/Response.h"
#include "ui/common/dialogs/MessageDialog.h"

namespace game {

/// Shows a message instead of other information, for a certain time. No screen has it yet.
class SocketInfoArea : public Component {
    DESCRIBE(SocketInfoArea, Component)
public:
    Ref<Label> Message;
    Ref<SceneObject> InfoGroup;
    /// The remaining time in seconds.
    float ShowTimer = 0;

    /// If `seconds` is 0, the message stays.
    void ShowMessage(const std::string& text, float seconds);
    void HideMessage();
    Task HideMessageAfter(float delay);

    void OnEnabled() override { HideMessage(); }
    void OnFrame() override;
};

/// Shows a gem's progress towards the next level. Its data path is that of the gem's inventory id.
class SocketExtraDataIdSet : public DataLookup {
    DESCRIBE(SocketExtraDataIdSet, DataLookup)
public:
    Ref<ProgressBar> m_Exp;

    void SetGemProgressBar();
    void OnLookupUpdate(const std::string&, const Value&) override { SetGemProgressBar(); }
};

/// Clears the list of gems that were selected for the sockets. No screen has it yet.
class SocketingViewGemsToSocketHandler : public Component {
    DESCRIBE(SocketingViewGemsToSocketHandler, Component)
public:
    std::string GemsToSocketDataID;

    void OnStarted() override { Clear(); }
    void OnDisabled() override { Clear(); }

private:
    void Clear() const;
};

/// Shows the recommended gem attributes for a hero's class; empty if the class is unknown. No screen has it, since the
/// player has no choice of gems to recommend.
class SocketingViewRecommendedGemsHandler : public UILabelDataLookup {
    DESCRIBE(SocketingViewRecommendedGemsHandler, UILabelDataLookup)
public:
    std::string HeroClassDataID;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// The effects, connection lines, sounds and messages for a separate socketing screen, which doesn't exist yet.
class UISocketController : public Component {
    DESCRIBE(UISocketController, Component)
public:
    Ref<GAMUIBindableItemDataLookup> EquipmentSlot;
    Ref<ParticleSystem> EquipmentOnVFX;
    // One element per socket.
    std::vector<Ref<GAMUIBindableItemDataLookup>> GemSlots;
    std::vector<Ref<ParticleSystem>> GemsOnVFX;
    std::vector<Ref<Sprite>> ConnectionLine;
    Ref<SocketInfoArea> InfoArea;
    std::string SocketGemSuccessSound = "UI/Socket/SocketGem";
    std::string SocketRemoveSuccessSound = "UI/Socket/Remove";
    std::string SwapEquipmentSound = "UI/Socket/Swap";
    std::string SelectEquipmentSound = "UI/Socket/Select";
    std::string UnselectEquipmentSound = "UI/Socket/Unselect";

    void ShowInfo(const std::string& text, float seconds) { InfoArea->ShowMessage(text, seconds); }
    void OnSocketResponse(const QZ::Lumox::Response& response);
    void OnRemoveSocketResponse(const QZ::Lumox::Response& response);
    void OnOpenSocketResponse(const QZ::Lumox::Response& response);

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Report(const QZ::Lumox::Response& response, const std::string& textId, const std::string& sound);

    std::string m_lastselecteditem;
};

}  // namespace game
