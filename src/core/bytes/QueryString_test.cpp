#include "core/bytes/QueryString.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace QZ {
namespace {

TEST(QueryString, ReadsPairs) {
    const struct {
        const char* query;
        Table table;
    } cases[] = {
        {"", {}},
        {"a=1&&b=&c&d=x=y", {{"a", "1"}, {"b", ""}, {"c", ""}, {"d", "x=y"}}},
        {"http://h/?a=1&a=2", {{"a", "2"}}},
        {"a+b=%C3%a9+%2B", {{"a b", "é +"}}},
        {"a=100%&b=%zz&c=%4", {{"a", "100%"}, {"b", "%zz"}, {"c", "%4"}}},
    };
    for (const auto& [query, table] : cases) EXPECT_EQ(QueryString::Parse(query), table) << query;
}

TEST(QueryString, EscapesUnitByUnit) {
    EXPECT_EQ(QueryString::Escape("aZ09!'()*-._~"), "aZ09!'()*-._~");
    EXPECT_EQ(QueryString::Escape(" +&=%/\n"), "%20%2B%26%3D%25%2F%0A");
    EXPECT_EQ(QueryString::Escape("é中😀"), "%E9%4E2D%D83D%DE00");
}

TEST(QueryString, ReadsBackTheBytesOfUtf8) {
    const Table table{{"名", "é中😀 &=+"}};
    EXPECT_EQ(QueryString::StringifyUtf8(table), "%E5%90%8D=%C3%A9%E4%B8%AD%F0%9F%98%80%20%26%3D%2B");
    EXPECT_EQ(QueryString::Parse(QueryString::StringifyUtf8(table)), table);
}

TEST(QueryString, JoinsPairsInTheirOrderOrSorted) {
    const Table table{{"ts", 5}, {"logid", int64_t(-7)}, {"a b", "&"}};
    EXPECT_EQ(QueryString::Stringify(table), "ts=5&logid=-7&a%20b=%26");
    EXPECT_EQ(QueryString::StringifySorted(table), "a%20b=%26&logid=-7&ts=5");
    EXPECT_EQ(QueryString::Stringify({}), "");
    EXPECT_THROW(QueryString::Stringify({{"a", nullptr}}), std::invalid_argument);
}

}  // namespace
}  // namespace QZ
