/*
 * Keeps the fields of a request in two tables, and builds the address from its parts and the query
 * table.
 */
#include "service/Request.h"

#include "core/bytes/QueryString.h"

#include <stdexcept>

namespace QZ::Lumox {

// The order of the members matters: the query is parsed from address, and dataFields copies
// queryFields.
Request::Request(std::string_view url, bool isPost)
    : address(url),
      post(isPost),
      queryFields(QueryString::Parse(address.Query())),
      dataFields(isPost ? Table() : queryFields) {}

void Request::AddQuery(std::string_view key, const Value& value) {
    if (!value) throw std::invalid_argument("no value for \"" + std::string(key) + "\" of " + address.Path());
    queryFields.Set(key, value);
}

void Request::AddData(std::string_view key, const Value& value) {
    if (post) dataFields.Set(key, value);
    else AddQuery(key, value);
}

void Request::AddData(const Table& fields) {
    for (const auto& [key, value] : fields) AddData(key, value);
}

std::string Request::url() const {
    return address.Scheme() + "://" + address.HostAndPort() + address.Path() + "?" +
           QueryString::Stringify(queryFields);
}

}  // namespace QZ::Lumox
