/*
 * Checks editing with pictures and links: typing, caret steps, erasing and the character limit.
 * The fixture joins a label of one line, an atlas with two sprites and an input with hideInput on;
 * the last test leaves that off and expects a plain input.
 */
#include "ui/framework/richtext/UISymbolInput.h"

#include "engine/stage/looks/Texture.h"
#include "engine/testing/FixedFont.h"
#include "engine/testing/UITest.h"
#include "ui/framework/richtext/UISymbolLabel.h"

namespace game {
namespace {

class UISymbolInputTest : public UITest {
protected:
    UISymbolInputTest() {
        atlas.texture = &texture;
        // "heart" is the picture of "${heart}", and "5_0" has the prefix that MakeSprite gives the
        // animation of "#5".
        for (const char* name : {"5_0", "heart"}) atlas.sprites.push_back({.name = name, .width = 20, .height = 20});
        auto& label = AddWidget<UISymbolLabel>("chat", {0, 0}, {400, 40});
        label.mSymbolAtlas = &atlas;
        label.SetFont(&font);
        label.SetOverflow(Overflow::ClampContent);
        // GetSymbolLabel wants exactly one line as well as hideInput; without either, the tests
        // would run on a plain input.
        label.SetMaxLineCount(1);
        input = &label.GetSceneObject().Add<UISymbolInput>();
        input->label = &label;
        input->hideInput = true;
        RunFrames(1);
    }

    Texture texture{64, 64};
    Atlas atlas;
    FixedFont font;
    Ref<UISymbolInput> input;
};

TEST_F(UISymbolInputTest, ASymbolIsEditedLikeOneCharacter) {
    user.Type("chat", "a[b]$c");
    EXPECT_EQ(input->GetValue(), "abc") << "nobody types markup";
    input->InsertText("${heart}");
    input->InsertText("d");
    EXPECT_EQ(input->GetValue(), "abc${heart}d");
    user.Strike(Key::Left);
    user.Strike(Key::Left);
    // The text is 12 units long. The first step passes d and ends at 11, the second passes the 8
    // units of the heart.
    EXPECT_EQ(input->GetSelectionEnd(), 3);
    user.Strike(Key::Right);
    EXPECT_EQ(input->GetSelectionEnd(), 11);
    user.Strike(Key::Backspace);
    EXPECT_EQ(input->GetValue(), "abcd");
}

TEST_F(UISymbolInputTest, ALinkIsErasedAsAWhole) {
    user.Click("chat");
    input->InsertText("hi [url=abc]Bob[/url]");
    EXPECT_EQ(input->GetValue(), "hi [url=abc]Bob[/url]");
    // The caret stands behind the closing tag, so one step back covers both tags and the name
    // between them.
    user.Strike(Key::Backspace);
    EXPECT_EQ(input->GetValue(), "hi ");
}

TEST_F(UISymbolInputTest, TheLimitCountsWhatIsSeen) {
    input->characterLimit = 5;
    input->SetValue("ab${heart}cd");
    // The letters a and b make 2, the heart 2 more and c the fifth, so d is cut.
    EXPECT_EQ(input->GetValue(), "ab${heart}c");
    input->SetValue("中国人");
    // Two characters make 4, and a third would make 6.
    EXPECT_EQ(input->GetValue(), "中国");
}

TEST_F(UISymbolInputTest, WithoutHiddenInputItIsAPlainOne) {
    auto& label = AddWidget<UISymbolLabel>("name", {0, 100}, {400, 40});
    label.SetMaxLineCount(1);
    auto& plain = label.GetSceneObject().Add<UISymbolInput>();
    plain.label = &label;
    plain.characterLimit = 5;
    user.Type("name", "[b]#5x");
    // Here the markup is ordinary text, and each of its 5 units counts as 1.
    EXPECT_EQ(plain.GetValue(), "[b]#5");
    EXPECT_FALSE(label.SupportsEncoding());
}

}  // namespace
}  // namespace game
