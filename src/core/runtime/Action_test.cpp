/*
 * Checks that a wrapped callback runs while its owner lives and is skipped afterwards, or when the
 * owner is null: of three calls only the first is heard.
 */
#include "core/runtime/Action.h"

#include <gtest/gtest.h>
#include <memory>
#include <string>

namespace QZ {
namespace {

TEST(Action, WrappedCallbackEndsWithItsOwner) {
    std::string heard;
    const Action<std::string, int> callback = [&](const std::string& text, int number) {
        heard += text + std::to_string(number);
    };
    auto owner = std::make_unique<Tracked>();
    const auto wrapped = SafeAction::Wrap(owner.get(), callback);
    wrapped("a", 1);
    owner.reset();
    wrapped("b", 2);
    SafeAction::Wrap(nullptr, callback)("c", 3);
    EXPECT_EQ(heard, "a1");
}

}  // namespace
}  // namespace QZ
