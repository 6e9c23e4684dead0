/*
 * Keeps a list of timed reasons to block input and turns the UI camera's mouse, touch and keyboard
 * off while the list isn't empty. Block, UnBlock and ForceUnlockAll change the list and then call
 * Switch; a step of each frame drops what has expired and calls Switch again.
 */
#include "ui/framework/stack/InputBlockerManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Layers.h"
#include "engine/ui/events/EventCamera.h"

#include <algorithm>

namespace game {

using namespace QZ;

static Global<InputBlockerManager> instance;

static const FramePart part(Phase::Step, "input blocker", [] {
    if (instance.Exists()) instance->Update();
});

InputBlockerManager& InputBlockerManager::Instance() {
    return *instance;
}

void InputBlockerManager::Switch(bool block) {
    if (block == isBlockingNow) return;
    // A camera whose switches are off still sees its layers.
    EventCamera* camera = EventCamera::ForLayer(FindLayer("UI"));
    // isBlockingNow keeps its old value here, so Update tries again in the next frame until there
    // is a camera. hasFailed keeps those tries from filling the log.
    if (!camera) {
        if (!std::exchange(hasFailed, true))
            Debug::LogError("[InputBlockerManager]_Block: Fail to {0} input!", block ? "block" : "unblock");
        return;
    }
    camera->useMouse = camera->useTouch = camera->useKeyboard = !block;
    isBlockingNow = block;
    hasFailed = false;
}

void InputBlockerManager::Block(InputBlockReason blockReason, float timer) {
    hasFailed = false;
    blockList.push_back({blockReason, timer, GetClock().RealTime()});
    Switch(true);
}

void InputBlockerManager::UnBlock(InputBlockReason blockReason) {
    std::erase_if(blockList, [&](auto& info) { return info.reason == blockReason; });
    if (blockList.empty()) Switch(false);
}

void InputBlockerManager::ForceUnlockAll() {
    blockList.clear();
    Switch(false);
}

bool InputBlockerManager::IsBlockedFor(InputBlockReason blockReason) const {
    return std::ranges::find(blockList, blockReason, &InputBlockInfo::reason) != blockList.end();
}

std::string InputBlockerManager::GetStatus() const {
    std::string status;
    for (auto& info : blockList) status += Debug::Format("({0},{1}),", ToText(info.reason), info.timer);
    return status.empty() ? "None" : status;
}

void InputBlockerManager::Update() {
    const double now = GetClock().RealTime();
    // Each entry runs out by itself: one of 0.5 seconds set at 10.0 goes in the first frame after
    // 10.5, while a longer one for the same reason still blocks.
    std::erase_if(blockList, [&](auto& info) { return info.triggerTime + info.timer < now; });
    Switch(!blockList.empty());
}

}  // namespace game
