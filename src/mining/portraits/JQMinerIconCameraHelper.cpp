/*
 * Takes a single snapshot: a request stores its callback and enables the component, and the next
 * OnImage disables it again and hands over a copy.
 */
#include "mining/portraits/JQMinerIconCameraHelper.h"

#include "engine/base/Describe.h"
#include "engine/frame/Task.h"

#include <algorithm>
#include <utility>

namespace game {

DESCRIBE_MEMBERS(JQMinerIconCameraHelper)

void JQMinerIconCameraHelper::GetLobbyCameraImg(const Delegate<void(Texture*)>& onTaken) {
    callback = onTaken;
    SetEnabled(true);
}

void JQMinerIconCameraHelper::OnImage(RenderTexture& source, RenderTexture& destination) {
    destination.Draw(source);
    SetEnabled(false);
    // Emptied before the call, so the callback can request another image.
    const auto onTaken = std::exchange(callback, {});
    if (!onTaken) return;
    Texture& copy = NewAsset<Texture>("MinerIcon", source.GetWidth(), source.GetHeight());
    std::ranges::copy(source.GetPixels(), copy.EditPixels().begin());
    onTaken(&copy);
}

}  // namespace game
