#pragma once

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/stage/looks/Texture.h"

namespace game {

/// Renders the portraits of miners in a lobby that isn't shown on any screen.
class LumoxJQMinerIconManager : public Component {
    DESCRIBE(LumoxJQMinerIconManager, Component)
public:
    bool IsRendering() const { return rendering.IsRunning(); }
    /// Always calls back in a later frame, with a new texture, or with null after a failure.
    void CreateIcon(int32_t minerId, const QZ::Action<Texture*>& callback);

private:
    Task Render(int32_t minerId, QZ::Action<Texture*> callback);
    Task CreateModel(int32_t minerId);
    Task TakePicture();
    void OpenLobby();
    void CloseLobby();

    Ref<UI3DLobby> mLobby;
    Ref<Texture> picture;
    bool isModelBuilt = false;
    TaskHandle rendering;
};

}  // namespace game
