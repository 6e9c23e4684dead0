#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// The side of the head on which the balloon is shown.
ENUM(ChatBubbleType, left = 0, right)

/// A pool of the chat balloons of all characters.
class ChatBubbleContainer {
public:
    using ChatBubbleType = game::ChatBubbleType;

    struct ChatBubble {
        ChatBubbleType type = ChatBubbleType::left;
        Ref<SceneObject> bubble;
        Ref<Label> bubbleLabel;
        Ref<Sprite> bubbleSprite;
        bool isInUseCurrently = false;
    };

    static ChatBubbleContainer& Instance();

    /// Creates balloons until there are two of each type.
    void EnsureMinimumAmountOfChatBubblesExist();
    /// Removes balloons that were destroyed with their scene.
    void CullDeletedChatBubblesFromPool();
    /// False while a loading or waiting screen is up, which lets nothing be placed.
    bool CreateSingleChatBubble(ChatBubbleType type);
    int CalculateNumChatBubblesOfType(ChatBubbleType type) const;
    /// A free balloon, or a new one; empty if none could be made.
    ChatBubble StartUsingChatBubble(ChatBubbleType type);
    /// Hides the balloon, and returns it to the pool when it is hidden.
    void StopUsingChatBubble(SceneObject* bubble);

private:
    static Task Hide(Ref<SceneObject> bubble);
    void Free(SceneObject* bubble);

    std::vector<ChatBubble> bubbles;
};

}  // namespace game
