#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "render/atlas/DynamicAtlas.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// A screen for developers: it fills an atlas of each pack type with test icons and shows their textures.
class MainDialog : public UIController {
    DESCRIBE(MainDialog, UIController)
public:
    Ref<Button> m_TestButton;
    Ref<Button> m_RandomButton64;
    Ref<Button> m_RandomButton128;
    Ref<Button> m_RandomButton1K;
    Ref<Button> m_RandomButtonSprites;
    Ref<Label> m_DebugInfo;
    std::vector<Ref<DynamicUISprite>> m_DynamicSprites;
    Ref<DynamicAtlas> m_AtlasMulti;
    Ref<DynamicAtlas> m_AtlasPower2;
    Ref<DynamicAtlas> m_AtlasFixed;
    Ref<Button> m_MultiTest;
    Ref<Button> m_Power2Test;
    Ref<Button> m_FixedTest;
    Ref<TextureWidget> m_TextureMulti;
    Ref<TextureWidget> m_TexturePower2;
    Ref<TextureWidget> m_TextureFixed;
    /// Where test bundles are, ending in "/"; empty keeps the game's own server.
    std::string bundleServer;

    /// Null while the screen isn't there.
    static MainDialog* GetInstance();

    bool IsFullscreen() const override { return true; }
    void OnStarted() override;

private:
    enum class TestFlag { Test_None, Test_64Texture512, Test_64Texture1024, Test_128Texture512, Test_64Sprites512 };

    void OnTestButtonClick() { StartTask(DoRenderTextureOption()); }
    void OnRandomButton64Click() { PickSmallIcons(TestFlag::Test_64Texture512, 63); }
    void OnRandomButton1KClick() { PickSmallIcons(TestFlag::Test_64Texture1024, 255); }
    void OnRandomButton128Click();
    void OnRandomButtonSpritesClick();
    void OnMultiTest();
    void OnPower2Test();
    void OnFixedTest();
    void PickSmallIcons(TestFlag flag, int most);
    Task DoRenderTextureOption();

    std::vector<std::string> m_TexutresToLoad;
    TestFlag m_TestFlag = TestFlag::Test_None;
};

}  // namespace game
