#pragma once

#include "account/names/NameRules.h"
#include "engine/base/Colour.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Button;
class Label;
class Sprite;
class TextInput;
class TextureWidget;
class Widget;
}  // namespace engine

namespace game {

class UI3DLobby;

/// A hero that a new player may choose.
struct CreateHeroInfo {
    DESCRIBE_RECORD(CreateHeroInfo)
    std::string heroid;
    /// The id of its text.
    std::string herodesc;
    Colour heroColor = Colour::white;
    std::string herologo;
    /// A variant's name, such as "P001-Variant".
    std::string heromodel;
    std::string heropoint;
    bool female = false;
};

/// The view "New_UI_NameSelector": a new player chooses a hero and a name. It may be opened with the hero's index.
class NameSelectHeroCreaterController : public UIController {
    DESCRIBE(NameSelectHeroCreaterController, UIController)
public:
    static constexpr int kHeroCount = 5;

    std::vector<Ref<Sprite>> m_ProfessionPointIcon;
    std::vector<Ref<SceneObject>> m_ProffesionAbilityIcon;
    Ref<Sprite> m_ProffesionAttribute;
    Ref<TextInput> m_UName;
    Ref<Widget> m_BG;
    Ref<Label> m_ProffesionDesc;
    std::vector<CreateHeroInfo> m_HeroInfo;
    Ref<TextureWidget> m_LobbyTexture;
    Ref<Button> fashionBtn;
    Ref<Button> initBtn;

    static bool IsNormalName(std::string_view name) { return game::IsNormalName(name); }
    /// Shows the message box that says what is wrong with a name.
    static void ShowNameFault(const std::string& textId);

    void MoveFroward() { Step(1); }
    void MoveBack() { Step(kHeroCount - 1); }
    void OnFashionClick();
    void OnInitClick();
    void OnGeneratorRandomName();
    void OnCreateRole();

    bool IsFullscreen() const override { return true; }
    /// During the login it leads back to the choice of worlds, since nothing lies behind this screen.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    /// Null for an index without a hero.
    const CreateHeroInfo* CurrentHero() const;
    void Step(int steps);
    void ShowHero();
    void CreateOneHero(const CreateHeroInfo& hero);
    Task PreloadHeros();
    void OnNameChecked(const std::string& name, const std::string& heroId, const std::string& error);
    static void EnterGame(const std::string& name, const std::string& heroId);

    /// A name check is in flight.
    bool IsCreating = false;
    int m_CurIndex = 0;
    bool mIsShowFashion = true;
    /// Stands below the texture, and so ends with the screen.
    Ref<UI3DLobby> Lobby;
};

}  // namespace game
