#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "service/Response.h"
#include "shell/boot/Outline.h"
#include "shell/events/LoginListenerCorvane.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {
class EndPoint;
}

namespace game {

class WalletListenerCorvane;

/// The first component of the client. It prepares the program, knows the servers, and leads back to the login whenever
/// a session has ended. It stays until the program ends.
class GameEngine : public Component {
    DESCRIBE(GameEngine, Component)
public:
    static bool IsAvailable();
    /// Throws if the component doesn't exist yet.
    static GameEngine& Instance();

    // What the first scene chooses

    int32_t TargetFrameRate = 30;
    /// The player sees the game for the first time.
    bool IsFTE = false;
    /// The class names of the managers that the hub creates, in this order.
    std::vector<std::string> GameComponents;

    /// The server addresses are known. If the scene sets this, its own addresses are used and the server list isn't
    /// fetched.
    bool ApiCheckCompleted = false;
    std::string ApiServerAddress;
    std::string AuthServerAddress;
    /// The base address of the asset bundles.
    std::string OtaServerAddress;
    /// The address of this version's bundles.
    std::string OtaServer() const;

    // What the list of servers says

    bool NeedsUpdate = false;
    std::string StoreUrl;
    bool ServerMaintenance = false;
    std::string MaintenanceMessage;
    /// The last server list was ignored, since one of its addresses has an unknown scheme.
    bool HasBadServerList = false;

    /// Fetches the list of servers, from the given one or over the hub, and calls back when it was read.
    void CheckApiRequest(const QZ::Action<QZ::Lumox::Response&>& callback, const std::string& requestFrom = "");

    /// The player has asked to start over. The enter-game screen keeps this up to date, for a product's own code.
    bool IsResetUserData = false;

    /// The client is too old. Without a store there is no way out of the dialog.
    static void ShowRequiredUpdate(const std::string& storeUrl);
    static void ShowMaintenance(const std::string& message);
    static void ShowFatalError(const std::string& message, const Delegate<void()>& callback);

    /// True if the screen is large or dense enough for the large pictures.
    static bool UseHDAssets();

    using eOutlineColor = game::eOutlineColor;
    static void SetOutlineTarget(SceneObject* target, eOutlineColor colour) { game::SetOutlineTarget(target, colour); }
    static void SetHideColorTarget(SceneObject* target) { game::SetHideColorTarget(target); }

    static int defaultLayer() { return FindLayer("Default"); }
    static int transparentFXLayer() { return FindLayer("TransparentFX"); }
    static int transparentUI3DLayer() { return FindLayer("TransparentUI3D"); }
    static int uiLayer() { return FindLayer("UI"); }
    static int groundLayer() { return FindLayer("Ground"); }
    static int obstacleLayer() { return FindLayer("Obstacle"); }
    static int playerLayer() { return FindLayer("Player"); }
    static int enemyLayer() { return FindLayer("Enemy"); }
    static int interactableLayer() { return FindLayer("Interactable"); }
    static int interactiveLayer() { return FindLayer("Interactive"); }
    static int ui3dLayer() { return FindLayer("UI3D"); }

    const std::shared_ptr<LoginListenerCorvane> LoginListener = std::make_shared<LoginListenerCorvane>();
    /// There from the component's creation on.
    std::shared_ptr<WalletListenerCorvane> WalletListener;

    void OnCreated() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    void ChooseServers();
    void TakeServerList(const Value& result);
    void CheckApi();
    void OnLogOff(const std::string& error);
    Task Relogin(std::string error);

    /// For the requests before there is a hub.
    std::unique_ptr<QZ::Lumox::EndPoint> serverListEndPoint;
    double nextApiUpdate = 0;
    TaskHandle relogin;
};

}  // namespace game
