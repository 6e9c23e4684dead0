#pragma once

#include "account/names/NameRules.h"
#include "engine/base/maths/Colour.h"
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

/// A hero that new players can choose.
struct CreateHeroInfo {
    DESCRIBE_RECORD(CreateHeroInfo)
    std::string heroid;
    /// The text id of the description.
    std::string herodesc;
    Colour heroColor = Colour::white;
    std::string herologo;
    /// The name of a variant, such as "P001-Variant".
    std::string heromodel;
    std::string heropoint;
    bool female = false;
};

/// The view "New_UI_NameSelector": a new player selects a hero and a name. The parameter can be the index of a hero.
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

    void MoveFroward() { Step(1); }
    void MoveBack() { Step(kHeroCount - 1); }
    void OnFashionClick();
    void OnInitClick();
    void OnGeneratorRandomName();
    void OnCreateRole();

    bool IsFullscreen() const override { return true; }
    /// During the login, returns to the selection of worlds or of the login method, since there is no other screen
    /// behind this one.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    /// Null if there is no hero with this index.
    const CreateHeroInfo* CurrentHero() const;
    void Step(int steps);
    void ShowLook(bool hasOutfit);
    void ShowHero();
    void CreateOneHero(const CreateHeroInfo& hero);
    Task PreloadHeros();
    void OnNameChecked(const std::string& name, const std::string& heroId, const std::string& error);
    static void EnterGame(const std::string& name, const std::string& heroId);

    /// True while the server checks a name.
    bool IsCreating = false;
    int m_CurIndex = 0;
    bool mIsShowFashion = true;
    /// A child of the texture, so it is destroyed with the screen.
    Ref<UI3DLobby> Lobby;
};

}  // namespace game
