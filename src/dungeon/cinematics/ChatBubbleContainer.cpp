/*
 * Lends chat balloons to speakers from a shared pool, so that placed objects are used again
 * instead of being loaded for each line. StartUsingChatBubble marks an entry as in use and returns
 * a copy of it, creating a balloon if none is free. StopUsingChatBubble only starts the Hide task;
 * the entry stays in use until that task calls Free. A balloon can be destroyed from outside at
 * any time, which leaves an entry with a null reference until the pool is culled.
 */
#include "dungeon/cinematics/ChatBubbleContainer.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/widgets/UITweenActivator.h"

#include <algorithm>

namespace game {

constexpr int kPreparedOfEachType = 2;
constexpr int kHideTweens = 1;

ChatBubbleContainer& ChatBubbleContainer::Instance() {
    static Global<ChatBubbleContainer> container;
    return *container;
}

void ChatBubbleContainer::EnsureMinimumAmountOfChatBubblesExist() {
    // Destroyed balloons still count by their type, so without culling first the loop below would
    // create too few.
    CullDeletedChatBubblesFromPool();
    for (const ChatBubbleType type : {ChatBubbleType::left, ChatBubbleType::right}) {
        // A failed creation ends the loop for this type; it would otherwise never end, as the
        // count no longer grows.
        while (CalculateNumChatBubblesOfType(type) < kPreparedOfEachType && CreateSingleChatBubble(type)) {
        }
    }
}

void ChatBubbleContainer::CullDeletedChatBubblesFromPool() {
    std::erase_if(bubbles, [](const ChatBubble& entry) { return !entry.bubble; });
}

bool ChatBubbleContainer::CreateSingleChatBubble(ChatBubbleType type) {
    if (type != ChatBubbleType::left && type != ChatBubbleType::right) {
        QZ::Debug::LogError("ChatBubbleContainer.CreateSingleChatBubble() : Unsupported chat bubble type");
        return false;
    }
    UIHierarchyHelper* ui = UIHierarchyHelper::Instance();
    const char* path = type == ChatBubbleType::right ? "UI/UI_ChatBubble_Pixie" : "UI/UI_ChatBubble";
    SceneObject* placed = ui ? ui->LoadAndPlace(path, eUIType::HUD_Dynamic) : nullptr;
    if (!placed) return false;

    const SceneObject* label = placed->FindPath("ChatBubblePanel/Label");
    const SceneObject* sprite = placed->FindPath("ChatBubblePanel/Sprite");
    bubbles.push_back({.type = type,
                       .bubble = placed,
                       .bubbleLabel = label ? label->Get<Label>() : nullptr,
                       .bubbleSprite = sprite ? sprite->Get<Sprite>() : nullptr});
    // Otherwise the balloon would play its closing tweens when it is activated.
    UITweenActivator(*placed, kHideTweens, true).ResetToBeginning();
    placed->SetActive(false);
    return true;
}

int ChatBubbleContainer::CalculateNumChatBubblesOfType(ChatBubbleType type) const {
    return int(std::ranges::count(bubbles, type, &ChatBubble::type));
}

ChatBubbleContainer::ChatBubble ChatBubbleContainer::StartUsingChatBubble(ChatBubbleType type) {
    auto free = std::ranges::find_if(bubbles, [&](const ChatBubble& entry) {
        return entry.type == type && !entry.isInUseCurrently && entry.bubble;
    });
    if (free == bubbles.end()) {
        if (!CreateSingleChatBubble(type)) return {.type = type};
        // Creating a balloon appends to the vector, which may invalidate the iterator, so it is
        // set again to the new last entry.
        free = bubbles.end() - 1;
    }
    free->isInUseCurrently = true;
    return *free;
}

void ChatBubbleContainer::StopUsingChatBubble(SceneObject* bubble) {
    // A null argument must not match, since entries of destroyed balloons hold null too.
    const auto used = std::ranges::find_if(
        bubbles, [&](const ChatBubble& entry) { return bubble && entry.isInUseCurrently && entry.bubble == bubble; });
    if (used == bubbles.end()) {
        QZ::Debug::LogWarning("ChatBubbleContainer.StopUsingChatBubble() chatBubble could not be found");
        return;
    }
    StartTask(Hide(bubble));
}

// Takes a reference by value because the task outlives the call and the balloon may be destroyed
// between frames. In that case the entry is left for the next culling.
Task ChatBubbleContainer::Hide(Ref<SceneObject> bubble) {
    UITweenActivator tweens(*bubble, kHideTweens, true);
    tweens.ResetToBeginning();
    tweens.PlayForward();
    // The tweens are paused while the HUD is hidden.
    while (bubble && bubble->IsActiveInTree() && tweens.IsRunning()) co_await NextFrame();
    if (!bubble) co_return;
    // The balloon is deactivated before its tweens are rewound; in the other order it would be
    // active again in its unhidden state.
    Instance().Free(bubble.Get());
    tweens.ResetToBeginning();
}

void ChatBubbleContainer::Free(SceneObject* bubble) {
    const auto used = std::ranges::find(bubbles, bubble, [](const ChatBubble& entry) { return entry.bubble.Get(); });
    if (!bubble || used == bubbles.end()) return;
    used->isInUseCurrently = false;
    bubble->SetActive(false);
}

}  // namespace game
