#pragma once

#include "core/runtime/Action.h"
#include "dungeon/social/DynamicEvents.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

class DungeonModel;
class UITextureAsync;

ENUM(eNewsLink, None = 0, Store, RelicShop, Dungeon)

/// The target of a news entry: "store", "relic_shop" or, for the dungeon with the id 7, "d:7".
class NewsLink {
public:
    using eLink = eNewsLink;

    explicit NewsLink(std::string_view rawLink = "");

    eLink Target() const { return _link; }
    void Follow() const;

private:
    eLink _link = eLink::None;
    Ref<DungeonModel> _dungeonModel;
};

ENUM(eTemplateTheme, None = 0, Dungeon, Shop, Spirits)

/// An entry of the daily news, in a panel of its own.
class UINewsTemplate : public Component {
    DESCRIBE(UINewsTemplate, Component)
public:
    using Link = NewsLink;
    using eTemplateTheme = game::eTemplateTheme;
    using eEventType = QZ::Lumox::eEventType;

    Ref<UITextureAsync> background;
    Ref<TextureWidget> foreground;
    Ref<Label> subjectLabel;
    std::vector<Ref<Label>> lines;
    /// Icons of items and spirits. Each has a parent that is hidden with it.
    std::vector<Ref<UITextureAsync>> textures;
    Ref<Label> startTimeLabel;
    Ref<Label> timeRemainingLabel;
    eEventType Type = eEventType::News;
    eTemplateTheme Theme = eTemplateTheme::None;

    /// Calls back when all pictures have loaded, possibly at once. If there is no such panel, returns null and never
    /// calls back.
    static UINewsTemplate* Create(const QZ::Lumox::MOTDEntryData& data, const QZ::Action<>& onDoneLoading);
    /// Fills a panel that has a type and a theme.
    void SetModel(const QZ::Lumox::MOTDEntryData& data, const QZ::Action<>& onDoneLoading);
    void OnTap();

    /// "MOTD_Event_store" has the theme Shop.
    static eTemplateTheme ParseTemplateTheme(std::string_view name);
    static std::string TemplateStyleToPrefabPath(eEventType type, eTemplateTheme theme);
    static std::string GetDefaultTexturePathForTheme(eTemplateTheme theme);

private:
    void ShowLine(size_t index);
    void ShowIcon(size_t index);
    void ShowBackground();
    /// The icon of a spirit ("s:12") or an item ("i:7"); empty if there is none.
    static std::string FindIcon(std::string_view kind, std::string_view id);
    void LoadCounted(UITextureAsync& texture, const std::string& path);
    void OnTextureLoaded();
    void OnBackgroundFailedToLoad();

    QZ::Lumox::MOTDEntryData _data;
    int _numberOfTexturesLoading = 0;
    bool _currentlyLoading = false;
    QZ::Action<> _onDoneLoading;
    std::optional<Link> _panelLink;
};

/// Makes a line of the news a link.
class UINewsLine : public Component {
    DESCRIBE(UINewsLine, Component)
public:
    void SetLink(const NewsLink& link) { _link = link; }
    void OnLabelSelected() { _link.Follow(); }

    void OnStarted() override;

private:
    NewsLink _link;
};

}  // namespace game
