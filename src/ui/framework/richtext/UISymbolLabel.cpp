/*
 * Draws pictures among the characters of a text, each as a child object with a sprite. SetUp gives
 * the text engine a matcher for the atlas, so that it recognises the symbols; on layout
 * PlaceSymbols asks the engine where they landed, and PlaceSymbol puts a sprite on each spot.
 * fakeSymbols holds the sprites of the last layout, from which the next one takes what it can use
 * again. Without an atlas this is a plain text label.
 */
#include "ui/framework/richtext/UISymbolLabel.h"

#include "content/texts/Localizer.h"
#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/PopupList.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/SpriteAnimation.h"
#include "ui/framework/richtext/AtlasSymbols.h"

#include <algorithm>
#include <climits>
#include <utility>

namespace game {

DESCRIBE_MEMBERS(UISymbolLabel, mSymbolAtlas, SetCurrentProgress, SetCurrentPercent, SetCurrentSelection)

static const ScaffoldRule labels([](UISymbolLabel& label, std::string_view text) {
    // A template's text is applied by the rule of the base class.
    ScaffoldRule::Find(TextWidget::StaticClass())->Apply(label, text);
});

static constexpr std::string_view kSymbolName = "Symbol";

void UISymbolLabel::OnCreated() {
    Super::OnCreated();
    // A clone has the sprites of its original, and will make its own.
    for (SceneObject* child : GetSceneObject().GetChildren()) {
        const auto* sprite = child->Get<Sprite>();
        // Name and atlas both have to match, so a child of the same name with a picture from
        // elsewhere stays.
        if (child->GetName() == kSymbolName && sprite && sprite->GetAtlas() == mSymbolAtlas.Get()) Destroy(child);
    }
}

void UISymbolLabel::OnEnabled() {
    Super::OnEnabled();
    // Hidden labels take no part in the layout.
    RequestLayout();
}

void UISymbolLabel::SetMaxLineCount(int value) {
    if (value == GetMaxLineCount()) return;
    Super::SetMaxLineCount(value);
    // SetMultiLine calls the base directly and so skips this resizing.
    if (GetOverflow() == Overflow::ShrinkContent) MakePixelPerfect();
}

void UISymbolLabel::SetUp(SymbolText& engine) const {
    if (!mSymbolAtlas || !SupportsEncoding()) return;
    // None is raised to Normal because symbols are wanted here; another style that was set stays.
    if (engine.symbolStyle == SymbolStyle::None) engine.symbolStyle = SymbolStyle::Normal;
    engine.fakeSymbolHandler = [symbols = AtlasSymbols::Of(*mSymbolAtlas)](std::u16string_view text, int index, int) {
        return symbols->Match(text, index);
    };
}

void UISymbolLabel::OnLayout() {
    Super::OnLayout();
    if (mSymbolAtlas) PlaceSymbols();
}

void UISymbolLabel::PlaceSymbols() {
    // The list is rebuilt from nothing. PlaceSymbol takes sprites out of the former one, and what
    // is left there at the end has no symbol any more and is destroyed.
    std::vector<FakeSymbol> former = std::exchange(fakeSymbols, {});
    const SymbolText engine = GetEngine();
    const std::u16string& text = GetProcessedText();
    std::vector<Vec3> corners;
    std::vector<int> indices;
    // When this is skipped, indices stays empty: nothing is placed, and all the former sprites go.
    if (engine.useFakeSymbols && !text.empty()) engine.PrintExactCharacterPositions(text, corners, indices);
    ApplyOffset(corners, 0);
    for (size_t i = 0; i < indices.size(); ++i) {
        const FontSymbol* symbol = engine.FindSymbol(text, indices[i]);
        if (!symbol) continue;
        // Font units become label units here: an advance of 24 and a height of 20 at a fontScale
        // of 0.5 take 12 by 10.
        const Vec2 size = Vec2(symbol->advance, symbol->height) * engine.fontScale;
        const Vec2 corner =
            Vec2(corners[2 * i]) + Vec2(engine.finalSpacingX, -engine.fontScale * float(symbol->offsetY));
        PlaceSymbol(*symbol, {corner.x, corner.y, size.x, size.y}, former);
    }
    for (const FakeSymbol& unused : former) {
        if (unused.sprite) Destroy(&unused.sprite->GetSceneObject());
    }
}

void UISymbolLabel::PlaceSymbol(const FontSymbol& symbol, const Rect& place, std::vector<FakeSymbol>& former) {
    // The symbol is left out of fakeSymbols then, so its room in the text stays empty.
    if (!mSymbolAtlas->Find(symbol.spriteName)) return LogError("PostFakeSymbol: parse fake symbol failed");
    // An emoji that was there before goes on with its animation.
    const auto same =
        std::ranges::find_if(former, [&](const FakeSymbol& other) { return other.symbol == &symbol && other.sprite; });
    if (same == former.end()) {
        fakeSymbols.push_back({&symbol, &MakeSprite(symbol)});
    } else {
        fakeSymbols.push_back(*same);
        // Taken out so that a second "#7" in the text gets another sprite, and so that
        // PlaceSymbols doesn't destroy this one.
        former.erase(same);
    }
    fakeSymbols.back().sprite->SetRect(place.x, place.y, int(place.width), int(place.height));
}

Sprite& UISymbolLabel::MakeSprite(const FontSymbol& symbol) {
    SceneObject& object = SceneObject::Create(std::string(kSymbolName), &GetSceneObject());
    auto& sprite = object.Add<Sprite>();
    sprite.SetAtlas(mSymbolAtlas.Get());
    sprite.SetSpriteName(symbol.spriteName);
    // The highest depth there is puts the picture in front of the text.
    sprite.SetDepth(INT_MAX);
    sprite.keepAspect = KeepAspect::BasedOnHeight;
    // A symbol of 40 by 20 gets 2. The lower bound of 1 keeps a height of 0 from making the ratio
    // infinite.
    sprite.aspectRatio = float(symbol.width) / float(std::max(symbol.height, 1));
    if (!AtlasSymbols::IsEmoji(symbol)) return sprite;
    auto& animation = object.Add<SpriteAnimation>();
    animation.framesPerSecond = 5;
    animation.snap = false;
    // The first character of the sequence is dropped: "#7" gives "7_", the prefix of frames such
    // as "7_0".
    animation.namePrefix = ToUtf8(symbol.sequence.substr(1)) + "_";
    return sprite;
}

void UISymbolLabel::SetCurrentProgress() {
    if (const auto* bar = ProgressBar::Current()) SetText(Format("{0:F}", bar->GetValue()));
}

void UISymbolLabel::SetCurrentPercent() {
    // Halves go to the even number: 0.125 is 12.5 and shows 12%, while 0.375 is 37.5 and shows
    // 38%.
    if (const auto* bar = ProgressBar::Current()) SetText(Format("{0}%", int(RoundToEven(bar->GetValue() * 100))));
}

void UISymbolLabel::SetCurrentSelection() {
    const auto* list = PopupList::Current();
    // The entries of a localised list are ids, so the text is looked up before it is shown.
    if (list) SetText(list->isLocalised ? QZ::Localizer::GetString(list->GetValue()) : list->GetValue());
}

}  // namespace game
