/*
 * Puts story conversations on screen. A start hook installs Stage as the handler for
 * conversations; it opens the view with a script name and a first line, or ends the conversation
 * at once if there is nothing to show. The view copies the script's lines, tells one per click and
 * closes after the last. Its removal or destruction reports the end, and isTelling makes sure that
 * this happens once for each opening.
 */
#include "combat/story/ConversationView.h"

#include "characters/cinematics/Cinematic.h"
#include "characters/control/PlayerManager.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/Conversation.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/PlayerData.h"
#include "service/Hooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ConversationScript::Line, speaker, portrait, text, cinematic)
DESCRIBE_MEMBERS(ConversationScript, lines)
DESCRIBE_MEMBERS(ConversationView, portrait, speaker, line, OnNextClick)

static const ConversationScript* FindScript(const std::string& name) {
    return LoadAsset<ConversationScript>("Conversations/" + name);
}

static void Stage(const Conversation& conversation) {
    const ConversationScript* script = FindScript(conversation.name);
    // A negative entry, such as the default -1 of PlayStoryComponent, means the first line.
    const int first = std::max(conversation.entry, 0);
    auto* menus = GlobalMenuManager::Instance();
    if (menus && script && size_t(first) < script->lines.size())
        return menus->Open("ConversationView", Table{{"name", conversation.name}, {"entry", first}});
    // Reached without a menu manager, without a script or with an entry past the last line. The
    // conversation must still be ended, or those who wait for it would never go on.
    Debug::LogWarning("The conversation {0} has no line {1} to show: it is skipped", conversation.name, first);
    EndConversation();
}
// The static object registers the hook while the program loads; nothing else refers to it.
static const Lumox::HubStart stage("conversations", [](const Lumox::Config&) { ConversationStage() = Stage; });

void ConversationView::SetMenuData(const Value& param) {
    const ConversationScript* script = FindScript(Dot::String("name", param, ""));
    // A copy, so later changes to the script don't reach an open view. Without a script the list
    // is empty, and the first click closes the view.
    lines = script ? script->lines : std::vector<ConversationScript::Line>();
    current = Dot::UInteger("entry", param, 0);
    isTelling = true;
    // Only fills in the texts, so that the view doesn't appear blank. The cinematic waits for
    // TellLine, once the view goes on the stack.
    ShowLine();
}

Task ConversationView::OnAddToStack() {
    TellLine();
    co_await Super::OnAddToStack();
}

void ConversationView::ShowLine() {
    if (current >= lines.size()) return;
    portrait->SetSpriteName(lines[current].portrait);
    const std::string& name = lines[current].speaker;
    speaker->SetText(name == "#name" ? Dot::String("name", GetPlayerData(), "") : Localizer::GetString(name));
    line->SetText(Localizer::GetString(lines[current].text));
}

void ConversationView::TellLine() {
    ShowLine();
    if (current >= lines.size() || lines[current].cinematic.empty()) return;
    const std::string& name = lines[current].cinematic;
    const SceneObject* rig = SceneObject::FindInScene(name);
    // A missing object or component is passed on as null. A failure only costs the cinematic,
    // never the line.
    if (!Cinematic::Play(rig ? rig->Get<Cinematic>() : nullptr, PlayerManager::LocalPlayerGameObject()))
        Debug::LogWarning("The conversation goes on without the cinematic {0}, which can't play", name);
}

void ConversationView::OnNextClick() {
    // With two lines, the first click moves from 0 to 1 and tells that line; the second reaches 2
    // and closes.
    if (++current < lines.size()) TellLine();
    else Close();
}

/// Also when a loading screen or the end of the session takes the view away: the game waits for the end.
void ConversationView::Finish() {
    // Removal and destruction can both come here. Clearing the flag first keeps the second call
    // from ending a conversation that began in between.
    if (std::exchange(isTelling, false)) EndConversation();
}

Task ConversationView::OnRemoveFromStack() {
    // Comes before the wait, so the game goes on without waiting for the view to leave the stack.
    Finish();
    co_await Super::OnRemoveFromStack();
}

void ConversationView::OnDestroyed() {
    Finish();
    Super::OnDestroyed();
}

}  // namespace game
