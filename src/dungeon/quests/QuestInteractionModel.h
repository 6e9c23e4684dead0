#pragma once

#include "characters/cameras/GlobalCameraData.h"
#include "characters/data/CharacterModel.h"

namespace game {

enum class ConversationBubble : int32_t;

ENUM(CameraBehavior, gameCamera = 0, lookAtCaller, lookAtAll)
ENUM(ConversationAnimation, none = -1)

/// A question of an NPC, and the answers that the player can choose from.
class QuestConversationModel : public DataAsset {
    DESCRIBE(QuestConversationModel, DataAsset)
public:
    static constexpr int NumAnswerOptions = 4;

    std::string question = "What is your call out?";
    std::vector<std::string> answerOptions = std::vector<std::string>(NumAnswerOptions);
    std::vector<int32_t> answerOptionDestinations = std::vector<int32_t>(NumAnswerOptions, -1);
    bool isExpanded = false;
    Ref<CharacterModel> caller;
    CameraBehavior cameraBehavior = CameraBehavior::gameCamera;
    GameCameraParameters cameraParameters = GameCameraParameters::gameCamera;
    ConversationAnimation animation = ConversationAnimation::none;
    ConversationBubble bubbleType{};
};

class QuestInteractionModel : public DataAsset {
    DESCRIBE(QuestInteractionModel, DataAsset)
public:
    std::string title;
    bool isExpanded = false;
    std::vector<Ref<QuestConversationModel>> conversations;

    /// Shortens a title of more than 100 characters. An empty one becomes "<EMPTY>".
    void SetTitleText(const std::string& newTitle);
};

/// The conversation with an NPC at the start, in the middle or at the end of a quest.
class QuestInteractionContainerModel : public DataAsset {
    DESCRIBE(QuestInteractionContainerModel, DataAsset)
public:
    bool transparentBackground = true;
    bool isExpanded = false;
    std::vector<Ref<QuestInteractionModel>> interactions;
    Ref<CharacterModel> NPCModel;

    static QuestInteractionContainerModel& Create() { return NewAsset<QuestInteractionContainerModel>("Dialogue"); }
    /// True if there is an NPC with a conversation.
    static bool IsInteractionContainerValid(const QuestInteractionContainerModel* container);
};

}  // namespace game
