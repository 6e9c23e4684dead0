/*
 * Keeps the numbered messages by id, each with one MessageTemplate per kind in its table row. The
 * table reader rebuilds the map and the language switch refreshes the cached texts in place. Hooks
 * filled at hub start let other code show a message or read its text by number. ShowMessage either
 * looks up an id and plays its templates, or presents a ready text without the map.
 */
#include "ui/common/messages/MessageTemplateManager.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TableReader.h"
#include "service/Hooks.h"
#include "shell/boot/GameStateLoadGame.h"

namespace game {

using namespace QZ;

static Global<MessageTemplateManager> instance;

static const TableReader reader(Reader::MessageTemplateManager, &MessageTemplateManager::InitFromDataCache);
static const LanguageSwitch languageSwitch(TextReader::MessageTemplateManager, &MessageTemplateManager::SwitchLanguage);

static const Lumox::HubStart fillHooks("MessageTemplateManager", [](const Lumox::Config&) {
    GetMessageScreen() = [](int32_t id, const Table& arguments, const OnMessageClosed& onClosed) {
        // Empty arguments become a null value, which leaves placeholders in the text instead of
        // blanking them.
        MessageTemplateManager::ShowMessage(id, arguments.Empty() ? Value() : Value(arguments), onClosed);
    };
    GetReminderHooks().getText = [](int32_t id) {
        const auto* templates = MessageTemplateManager::Instance().GetMessageTemplate(id);
        // The first template will do, as the templates of one id share the same text.
        return templates && !templates->empty() ? templates->front().context : "";
    };
});

MessageTemplateManager& MessageTemplateManager::Instance() {
    return *instance;
}

void MessageTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionGuide& tables) {
    // Cleared before the check, so tables without words leave no old messages behind.
    mMessageTemplates.clear();
    if (!tables.Words()) return;
    for (const auto* row : *tables.Words()) {
        std::vector<MessageTemplate> templates;
        for (const std::string& name : GetParts(row->Type())) {
            const eMessageUIType type = ParseEnum<eMessageUIType>(name).value_or(eMessageUIType::None);
            if (!IsPresentable(type)) Debug::LogWarning("MessageTemplate type is elegal for {0}", row->Id());
            // An entry of an unknown kind is stored all the same: it shows nothing, but its id
            // stays known and its text can be read.
            templates.emplace_back(row->Id(), type);
        }
        mMessageTemplates[row->Id()] = std::move(templates);
    }
}

void MessageTemplateManager::SwitchLanguage() {
    for (auto& [id, templates] : mMessageTemplates) {
        for (MessageTemplate& message : templates) message.SwitchLanguage();
    }
}

const std::vector<MessageTemplate>* MessageTemplateManager::GetMessageTemplate(int32_t tplId) const {
    const auto found = mMessageTemplates.find(tplId);
    return found == mMessageTemplates.end() ? nullptr : &found->second;
}

void MessageTemplateManager::ShowMessage(int32_t id, const Value& data, const MessageTemplate::OnClose& callback) {
    if (!instance.Exists()) return;
    const auto* templates = instance->GetMessageTemplate(id);
    if (!templates) return Debug::LogError("No MessageTemplate for id={0}", id);
    MessageTemplate::OnClose firstOnly = callback;
    // The exchange hands the callback to the first template and leaves an empty one for the rest.
    // A box that is listed second gets none.
    for (const MessageTemplate& message : *templates) message.ShowMessage(data, std::exchange(firstOnly, {}));
}

void MessageTemplateManager::ShowMessage(eMessageUIType type, const std::string& content,
                                         const MessageTemplate::OnClose& callback) {
    if (!IsPresentable(type)) return Debug::LogWarning("MessageTemplate type is elegal for {0}", ToText(type));
    const auto& isSceneLoop = Instance().isSceneLoop;
    // Only boxes are held back, and only if the delegate is set; other kinds pass at any time.
    if (IsMessageBox(type) && isSceneLoop && !isSceneLoop()) return;
    PresentMessage(type, content.starts_with("ID_") ? Localizer::GetString(content) : content, callback, true);
}

}  // namespace game
