#pragma once

#include "ui/common/messages/MessageTemplate.h"

#include <map>
#include <vector>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// The game's numbered messages. The tables say how each is presented, the language files what it says:
///
///     ShowMessage(902014, {{"0", level}});                                           // gamedata/Messages.h
///     MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, "ID_BAG_FULL");   // a text without a number
class MessageTemplateManager {
public:
    /// Offers to buy what the player lacks; the caller opens the store on OK.
    static constexpr int32_t HcBuyMsgId = 901030;
    static constexpr int32_t GoldBuyMsgId = 901031;
    static constexpr int32_t VigorBuyMsgId = 902085;
    /// "Not open yet."
    static constexpr int32_t NoOpenTipsId = 902013;

    static MessageTemplateManager& Instance();

    /// Filled in by the scenes: message boxes with a ready text are dropped while it returns false, as during a change
    /// of scene or a battle.
    Delegate<bool()> isSceneLoop;

    void InitFromDataCache(const VQ::DataCache::ConditionGuide& tables);
    void SwitchLanguage();
    /// The presentations of a message in their order; null for an unknown id.
    const std::vector<MessageTemplate>* GetMessageTemplate(int32_t tplId) const;

    /// Shows a message in each of its kinds; only the first gets the callback. The data is a table or a list.
    static void ShowMessage(int32_t id, const Value& data = {}, const MessageTemplate::OnClose& callback = {});
    /// Shows a ready text, or the text of an id that begins with "ID_".
    static void ShowMessage(eMessageUIType type, const std::string& content,
                            const MessageTemplate::OnClose& callback = {});

private:
    std::map<int32_t, std::vector<MessageTemplate>> mMessageTemplates;
};

}  // namespace game
