#include "ui/tryout/MainDialog.h"

#include "content/bundles/BundleDownloads.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Format.h"
#include "ui/tryout/TestCase.h"

namespace game {

DESCRIBE_MEMBERS(MainDialog, m_TestButton, m_RandomButton64, m_RandomButton128, m_RandomButton1K, m_RandomButtonSprites,
                 m_DebugInfo, m_DynamicSprites, m_AtlasMulti, m_AtlasPower2, m_AtlasFixed, m_MultiTest, m_Power2Test,
                 m_FixedTest, m_TextureMulti, m_TexturePower2, m_TextureFixed, bundleServer)

static const std::vector<std::string> kMixedSprites = {"BG",
                                                       "BG2",
                                                       "BG4",
                                                       "ButtonBigBlue1",
                                                       "ButtonBigBlue2",
                                                       "ButtonBigBlue3",
                                                       "ButtonBigBlue4",
                                                       "ButtonBigBlue5",
                                                       "ButtonBigBlue6"};

static Global<Ref<MainDialog>> instance;

static std::vector<std::string> WithoutFolders(std::vector<std::string> paths) {
    for (std::string& path : paths) path.erase(0, path.rfind('/') + 1);
    return paths;
}

static void Fill(const Ref<DynamicAtlas>& atlas, std::span<const std::string> names, const Ref<TextureWidget>& view) {
    if (!atlas) return;
    for (const std::string& name : names) atlas->LoadDynamicSprite(name);
    if (view) view->SetTexture(atlas->GetTexture());
}

MainDialog* MainDialog::GetInstance() {
    return instance->Get();
}

void MainDialog::OnStarted() {
    Super::OnStarted();
    *instance = this;
    if (!bundleServer.empty()) {
        VQ::AssetManager::SetRemoteBundleFileBaseUrl(bundleServer);
        VQ::AssetManager::GetRemoteBundlesInfoFile(bundleServer + "BundleShipInfo.json", {});
    }
    const auto bind = [this](const Ref<Button>& button, void (MainDialog::*handler)()) {
        if (button) button->onClick.Add(this, handler);
    };
    bind(m_TestButton, &MainDialog::OnTestButtonClick);
    bind(m_RandomButton64, &MainDialog::OnRandomButton64Click);
    bind(m_RandomButton128, &MainDialog::OnRandomButton128Click);
    bind(m_RandomButton1K, &MainDialog::OnRandomButton1KClick);
    bind(m_RandomButtonSprites, &MainDialog::OnRandomButtonSpritesClick);
    bind(m_MultiTest, &MainDialog::OnMultiTest);
    bind(m_Power2Test, &MainDialog::OnPower2Test);
    bind(m_FixedTest, &MainDialog::OnFixedTest);
}

void MainDialog::PickSmallIcons(TestFlag flag, int most) {
    m_TestFlag = flag;
    m_TexutresToLoad = TestCase::GenerateRandomTexture64(GetRandom().Range(1, most + 1));
    m_DebugInfo->SetText(Format("Generated {0} 64x64 textures to load.", m_TexutresToLoad.size()));
}

void MainDialog::OnRandomButton128Click() {
    m_TestFlag = TestFlag::Test_128Texture512;
    m_TexutresToLoad = TestCase::GenerateRandomTexture128(GetRandom().Range(1, 16));
    m_DebugInfo->SetText(Format("Generated {0} 128x128 textures to load.", m_TexutresToLoad.size()));
}

void MainDialog::OnRandomButtonSpritesClick() {
    m_TestFlag = TestFlag::Test_64Sprites512;
    m_TexutresToLoad = WithoutFolders(TestCase::GenerateRandomTexture64(5));
    std::string text = "Sprites to load:";
    for (const std::string& name : m_TexutresToLoad) text = Format("{0}\n{1}", text, name);
    m_DebugInfo->SetText(text);
}

Task MainDialog::DoRenderTextureOption() {
    if (m_TestFlag == TestFlag::Test_64Sprites512) {
        for (size_t i = 0; i < std::min(m_TexutresToLoad.size(), m_DynamicSprites.size()); ++i) {
            m_DynamicSprites[i]->SetSpriteName(m_TexutresToLoad[i]);
        }
    }
    co_await EndOfFrame();
    m_DebugInfo->SetText(Format("{0}\nLoad finished.", m_DebugInfo->GetText()));
    Fill(m_AtlasFixed, {}, m_TextureFixed);
}

void MainDialog::OnMultiTest() {
    Fill(m_AtlasMulti, kMixedSprites, m_TextureMulti);
}

void MainDialog::OnPower2Test() {
    Fill(m_AtlasPower2, std::span(kMixedSprites).first(kMixedSprites.size() - 1), m_TexturePower2);
}

void MainDialog::OnFixedTest() {
    const auto names = WithoutFolders(TestCase::Texture64TestArray());
    Fill(m_AtlasFixed, std::span(names).first(64), m_TextureFixed);
}

}  // namespace game
