/*
 * Turns a game link into markup and its address back into a link, with Type as the path and Args
 * as the query.
 */
#include "ui/framework/richtext/UrlSymbol.h"

#include "core/bytes/QueryString.h"
#include "core/bytes/Uri.h"
#include "engine/ui/text/SymbolText.h"

namespace game {

std::optional<UrlSymbol> UrlSymbol::Parse(std::string_view address) {
    const QZ::Uri uri(address);
    if (!uri.Scheme().starts_with("chat")) return {};
    return UrlSymbol{uri.Path().substr(1), QZ::QueryString::Parse(uri.Query())};
}

std::string UrlSymbol::Sequence() const {
    QZ::Uri uri;
    uri.SetComponent(QZ::UriComponent::Protocol, "chat");
    uri.SetComponent(QZ::UriComponent::Path, "/" + Type);
    uri.SetComponent(QZ::UriComponent::Query, QZ::QueryString::StringifyUtf8(Args));
    // Escaping keeps brackets in a name, such as "[b]", from acting as tags.
    return "[url=" + uri.ToString() + "]" + engine::SymbolText::Escape(Args["name"].ToText()) + "[/url]";
}

}  // namespace game
