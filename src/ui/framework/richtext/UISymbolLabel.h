#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/Atlas.h"
#include "engine/ui/widgets/TextWidget.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

/// A link in a text: its address, and where its markup begins and ends.
struct TextLink {
    std::string address;
    int start = 0;
    int end = 0;
};

/// Where a caret may stand: at the nearest character, and at those before and after it.
struct CaretPlace {
    int index = 0;
    int previous = 0;
    int next = 0;
};

/// Shows a text with markup, links, and pictures of an atlas among its characters: "${star}" is a still one, "#7" an
/// animated emoji. Each is a sprite of its own, which the frame's layout puts over the room that the text leaves for
/// it.
class UISymbolLabel : public TextWidget {
    DESCRIBE(UISymbolLabel, TextWidget)
public:
    Ref<Atlas> mSymbolAtlas;

    /// A label that shrinks its text gets large enough for the lines instead.
    void SetMaxLineCount(int value) override;
    bool IsMultiLine() const { return GetMaxLineCount() != 1; }
    void SetMultiLine(bool value) { TextWidget::SetMaxLineCount(value ? 0 : 1); }

    // Looking into the text. Places are the label's own or, with three coordinates, the world's; indices count the
    // UTF-16 units of the printed text.

    /// The character whose box holds the point, or else the one that is nearest to it; 0 when there is none.
    int GetCharacterIndexAtPosition(const Vec2& localPos, bool precise) const;
    int GetCharacterIndexAtPosition(const Vec3& worldPos, bool precise) const;

    /// The word around a character without its markup; empty when there is none.
    std::string GetWordAtCharacterIndex(int characterIndex) const;
    std::string GetWordAtPosition(const Vec2& localPos) const;
    std::string GetWordAtPosition(const Vec3& worldPos) const;

    /// The address of the link around a character; empty when there is none.
    std::string GetUrlAtCharacterIndex(int characterIndex) const;
    std::string GetUrlAtPosition(const Vec2& localPos) const;
    std::string GetUrlAtPosition(const Vec3& worldPos) const;
    /// The same with the place of the whole link, to cut it out. An unfinished one ends with its opening tag.
    std::optional<TextLink> DropUrlAtCharacterIndex(int characterIndex) const;

    /// The markup of the link to something in the game, or else of the picture, at a point; empty when there is
    /// neither.
    std::string GetSymbolAtPosition(const Vec3& worldPos) const;

    /// Puts a caret at a character that is seen: never inside a tag or a symbol.
    CaretPlace GetCorrectCharacterIndex(std::u16string_view text, int currentIndex) const;
    /// The start of the tags around a place, and their end in `tail`.
    int GetCorrectTagIndex(std::u16string_view text, int currentIndex, int& tail) const;

    /// Passes a text through a filter that sees neither its tags nor its symbols.
    std::string ProfanityFilter(const std::string& text,
                                const Delegate<std::string(const std::string&)>& filterFunc) const;

    // For templates: they show the value of the control whose event is running.

    void SetCurrentProgress();
    void SetCurrentPercent();
    void SetCurrentSelection();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void SetUp(SymbolText& engine) const override;
    void OnLayout() override;

private:
    /// None beside the text.
    std::optional<int> FindCharacter(const Vec2& localPos) const;
    Vec2 ToLabel(const Vec3& worldPos) const { return Vec2(GetSceneObject().ToLocal(worldPos)); }

    struct FakeSymbol {
        const FontSymbol* symbol = nullptr;
        Ref<Sprite> sprite;
    };
    void PlaceSymbols();
    void PlaceSymbol(const FontSymbol& symbol, const Rect& place, std::vector<FakeSymbol>& former);
    Sprite& MakeSprite(const FontSymbol& symbol);

    std::vector<FakeSymbol> fakeSymbols;
};

}  // namespace game
