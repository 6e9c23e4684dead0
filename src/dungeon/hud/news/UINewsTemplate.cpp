/*
 * Builds the panel for one news entry and follows the links in it. Create picks a prefab by the
 * entry's type and template name, clones it and lets SetModel fill in the title, lines, icons and
 * background. _numberOfTexturesLoading counts the pictures that the panel still waits for; the
 * callback runs when it drops to zero, or straight from SetModel if nothing is left to wait for.
 * Type and Theme must be set before SetModel, since the standard background depends on the theme.
 */
#include "dungeon/hud/news/UINewsTemplate.h"

#include "content/assets/Assets.h"
#include "core/json/Dot.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/development/DebugSystem.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(UINewsTemplate, background, foreground, subjectLabel, lines, textures, startTimeLabel,
                 timeRemainingLabel, OnTap)
DESCRIBE_MEMBERS(UINewsLine)

// Keys of an entry's data. Lines count from 1, icons from 0.
constexpr std::string_view BackgroundImageKey = "backgroundImage";
constexpr std::string_view SubjectKey = "title";
constexpr std::string_view LinePrefix = "line";
constexpr std::string_view LineLinkSuffix = "Link";
constexpr std::string_view IconPrefix = "icons";
constexpr std::string_view EventLinkKey = "eventLink";

static std::optional<std::string> FindText(const QZ::Lumox::MOTDEntryData& data, std::string_view key) {
    // Keeps a missing key apart from an empty text. ShowBackground relies on this: without the key
    // it doesn't wait for the picture, with an empty text it does.
    if (!QZ::Dot::Find(key, data.Data)) return std::nullopt;
    return data.GetDataString(key, "");
}

/// The parts of "s:12".
static std::pair<std::string_view, std::string_view> SplitReference(std::string_view text) {
    // "s:12" gives "s" and "12", "s:12:x" loses its third part, and "d" gives "d" and an empty id.
    // The results are views into the argument, so its text must outlive them.
    const size_t colon = text.find(':');
    if (colon == text.npos) return {text, ""};
    const std::string_view rest = text.substr(colon + 1);
    return {text.substr(0, colon), rest.substr(0, rest.find(':'))};
}

// Links

static DungeonModel* FindDungeon(int32_t id) {
    // The search doesn't stop at a match, so if two dungeons shared an id, the last one would be
    // returned.
    DungeonModel* found = nullptr;
    for (const auto& group : DungeonGroupCatalog::Instance().GetAllModels()) {
        if (!group) continue;
        for (const auto& dungeon : group->dungeons) {
            if (dungeon && dungeon->GetId() == id) found = dungeon.Get();
        }
    }
    return found;
}

NewsLink::NewsLink(std::string_view rawLink) {
    if (rawLink == "relic_shop") _link = eLink::RelicShop;
    if (rawLink == "store") _link = eLink::Store;
    const auto [kind, id] = SplitReference(rawLink);
    // The shop names have no colon, so they leave here with their target set. "d:7" goes on and
    // becomes a dungeon link only if 7 is the id of a known dungeon; otherwise the target stays
    // None.
    if (kind != "d") return;
    if (const auto number = ParseInt32(id)) _dungeonModel = FindDungeon(*number);
    if (_dungeonModel) _link = eLink::Dungeon;
}

void NewsLink::Follow() const {
    // Selects the group that the dungeon belongs to, not the dungeon itself. This needs no UI, so
    // it comes before the check for the hierarchy. A link without a target does nothing.
    if (_link == eLink::Dungeon && _dungeonModel) DungeonGroupModel::SelectDungeonGroup(_dungeonModel->group.Get());
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui) return;
    if (_link == eLink::Store) ui->LoadAndPlace("UI/UI_Store_Container", eUIType::None);
    if (_link == eLink::RelicShop) ui->LoadAndPlace("UI/UI_RelicShop_Container", eUIType::None);
}

// Templates

eTemplateTheme UINewsTemplate::ParseTemplateTheme(std::string_view name) {
    // Without an underscore, rfind returns npos, and npos + 1 wraps round to 0. The whole name is
    // taken then, so "spirits" works as well as "a_b_spirits".
    const std::string_view last = name.substr(name.rfind('_') + 1);
    if (last == "dungeon") return eTemplateTheme::Dungeon;
    if (last == "store") return eTemplateTheme::Shop;
    if (last == "spirits") return eTemplateTheme::Spirits;
    return eTemplateTheme::None;
}

std::string UINewsTemplate::TemplateStyleToPrefabPath(eEventType type, eTemplateTheme theme) {
    const std::string path = "UI/MOTDTemplates/MOTD_EventTemplate_";
    // Used by the two list types only. An icon list with the theme Shop ends in "Shop_1", one
    // without a theme in "1".
    const std::string themePart = theme == eTemplateTheme::None ? "" : ToText(theme) + "_";
    switch (type) {
        case eEventType::NewsMultiple: return path + "News_1";
        case eEventType::NewsBulletList: return path + themePart + "2";
        case eEventType::NewsIconList: return path + themePart + "1";
        case eEventType::NewsSmallAd: return path + "SmallAd_1";
        // NewsSingle ends up here, together with the types that have no template of their own.
        default: return path + "News_2";
    }
}

std::string UINewsTemplate::GetDefaultTexturePathForTheme(eTemplateTheme theme) {
    std::string name;
    switch (theme) {
        case eTemplateTheme::None: name = "Blank"; break;
        case eTemplateTheme::Dungeon: name = "Dungeon"; break;
        case eTemplateTheme::Shop: name = "Shop"; break;
        case eTemplateTheme::Spirits: name = "Relic"; break;
    }
    return "Bundles/UI/UI_MOTD/MOTDTemplate_" + name + ".jpg";
}

UINewsTemplate* UINewsTemplate::Create(const QZ::Lumox::MOTDEntryData& data, const QZ::Action<>& onDoneLoading) {
    const eTemplateTheme theme = ParseTemplateTheme(data.TemplateName);
    const auto* prefab = QZ::Assets::Load<SceneObject>(TemplateStyleToPrefabPath(data.Type, theme));
    if (!prefab) return nullptr;
    SceneObject& panel = Clone(*prefab);
    auto* news = panel.Get<UINewsTemplate>();
    if (!news) {
        // The clone exists already, so it must be destroyed, or an unused panel would be left
        // over.
        Destroy(&panel);
        return nullptr;
    }
    news->Type = data.Type;
    news->Theme = theme;
    news->SetModel(data, onDoneLoading);
    return news;
}

// What the panel shows

void UINewsTemplate::SetModel(const QZ::Lumox::MOTDEntryData& data, const QZ::Action<>& onDoneLoading) {
    _data = data;
    // Stays true until each picture has been requested. Without it, a picture that loads at once
    // could bring the counter to zero before the next one is counted, and the callback would come
    // too early.
    _currentlyLoading = true;
    if (subjectLabel) {
        const auto subject = FindText(_data, SubjectKey);
        subjectLabel->GetSceneObject().SetActive(subject.has_value());
        subjectLabel->SetText(subject.value_or(""));
    }
    for (size_t i = 0; i < lines.size(); ++i) ShowLine(i);
    for (size_t i = 0; i < textures.size(); ++i) ShowIcon(i);
    for (const Ref<Label>& label : {startTimeLabel, timeRemainingLabel}) {
        if (label) label->GetSceneObject().SetActive(false);
    }
    ShowBackground();
    if (const auto link = FindText(_data, EventLinkKey)) _panelLink = Link(*link);

    _currentlyLoading = false;
    // The callback is either stored for the last picture or called here, never both. The counter
    // is also zero here if there were counted pictures but they have finished during the calls
    // above.
    if (_numberOfTexturesLoading > 0) _onDoneLoading = onDoneLoading;
    else onDoneLoading();
}

void UINewsTemplate::ShowLine(size_t index) {
    Label* line = lines[index].Get();
    if (!line) return;
    // Index 0 reads "line1", and its link is under "line1Link".
    const std::string key = std::string(LinePrefix) + ToText(index + 1);
    const auto text = FindText(_data, key);
    line->GetSceneObject().SetActive(text.has_value());
    if (!text) return;
    line->SetDepth(1);
    line->SetText(*text);
    const auto link = FindText(_data, key + std::string(LineLinkSuffix));
    if (link) line->GetSceneObject().GetOrAdd<UINewsLine>().SetLink(Link(*link));
}

// An empty result covers each kind of failure: an id that isn't a number, a kind other than "s"
// and "i", an unknown model, or an item without art. ShowIcon then hides the icon.
std::string UINewsTemplate::FindIcon(std::string_view kind, std::string_view id) {
    const auto number = ParseInt32(id);
    if (!number) return "";
    if (kind == "s") {
        const SpiritModel* spirit = SpiritCatalog::Instance().GetModel(*number);
        return spirit ? spirit->IconPath() : "";
    }
    const ItemModel* item = kind == "i" ? ItemCatalog::Instance().GetModel(*number) : nullptr;
    if (!item || !item->itemArt) return "";
    return item->itemArt->GetIconPathForGender(CharacterManager::Instance().GetCurrentGender());
}

void UINewsTemplate::ShowIcon(size_t index) {
    UITextureAsync* texture = textures[index].Get();
    if (!texture) return;
    const auto reference = FindText(_data, std::string(IconPrefix) + ToText(index));
    // A missing key goes on with an empty reference and so hides the icon. A text without a colon,
    // such as "s", returns here and leaves the icon as it is in the prefab.
    if (reference && reference->find(':') == std::string::npos) return;
    // Both parts point into the text held by reference, which lives until the end of the method.
    const auto [kind, id] = SplitReference(reference ? std::string_view(*reference) : "");
    const std::string icon = FindIcon(kind, id);
    if (!icon.empty()) LoadCounted(*texture, icon);
    else texture->GetSceneObject().GetParent()->SetActive(false);
}

void UINewsTemplate::ShowBackground() {
    if (!background) return;
    const std::string standard = GetDefaultTexturePathForTheme(Theme);
    const auto picture = FindText(_data, BackgroundImageKey);
    // Loaded without being counted, so the panel doesn't wait for it. An empty value loads the
    // same picture but counts it.
    if (!picture) return background->LoadMainTexture(standard);
    if (picture->empty()) return LoadCounted(*background, standard);
    // Doesn't use LoadCounted, because a failure mustn't end the wait yet:
    // OnBackgroundFailedToLoad tries the standard picture first.
    ++_numberOfTexturesLoading;
    background->onTextureLoaded.Add(this, &UINewsTemplate::OnTextureLoaded);
    background->onTextureFailedToLoad.Add(this, &UINewsTemplate::OnBackgroundFailedToLoad);
    background->LoadMainTexture(_data.Cdn + "/" + *picture);
}

void UINewsTemplate::LoadCounted(UITextureAsync& texture, const std::string& path) {
    // The counter and the handlers come before the load, so that a result reported during
    // LoadMainTexture isn't missed.
    ++_numberOfTexturesLoading;
    texture.onTextureLoaded.Add(this, &UINewsTemplate::OnTextureLoaded);
    // A picture that fails to load counts as loaded, or the panel would never appear.
    texture.onTextureFailedToLoad.Add(this, &UINewsTemplate::OnTextureLoaded);
    texture.LoadMainTexture(path);
}

void UINewsTemplate::OnTextureLoaded() {
    // The order of the checks matters. At zero nothing is awaited, and a late event mustn't push
    // the counter below it. Otherwise the picture is counted off: with two under way, the first
    // event goes from 2 to 1 and returns, and the second reaches 0. While SetModel is still
    // running, it makes the call itself.
    if (_numberOfTexturesLoading == 0 || --_numberOfTexturesLoading > 0 || _currentlyLoading) return;
    // The member is emptied before the call, so the same callback can't run again from here.
    std::exchange(_onDoneLoading, {})();
}

void UINewsTemplate::OnBackgroundFailedToLoad() {
    DebugSystem::Log("Couldn't load server texture, defaulting to regular background");
    // Must be removed before the next load. If the standard picture failed as well, this handler
    // would request it again and again; with OnTextureLoaded in its place, the second failure ends
    // the wait.
    background->onTextureFailedToLoad.Remove(this, &UINewsTemplate::OnBackgroundFailedToLoad);
    // The background was counted already.
    background->onTextureFailedToLoad.Add(this, &UINewsTemplate::OnTextureLoaded);
    background->LoadMainTexture(GetDefaultTexturePathForTheme(Theme));
}

void UINewsTemplate::OnTap() {
    if (_panelLink) _panelLink->Follow();
}

void UINewsLine::OnStarted() {
    // ShowLine sets the text before it adds this component, so the collider is fitted to the
    // entry's text.
    FitCollider(GetSceneObject());
    GetSceneObject().GetOrAdd<EventTrigger>().onSelect.Add(this, &UINewsLine::OnLabelSelected);
}

}  // namespace game
