/*
 * Encodes and decodes the arguments of remote calls: a byte for their count, then for each one a
 * byte with its type code, and its value. SerializeVarAgs works in both directions and hands each
 * argument to Write or Read. These settle the type first, then let the matching SerializeValue
 * overload handle the content.
 */
#include "realtime/replication/RpcArgument.h"

#include "core/bytes/BitStream.h"
#include "core/bytes/Hash.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "realtime/replication/Manager.h"

namespace QZ::Replication {

namespace {

using Content = RpcArgument::Content;
using Record = RpcArgument::Record;

// Codes below this are indexes into Content; from here on they belong to registered types,
// starting with RPCDictionary. The assertion stops the build if the variant and the enum drift
// apart.
constexpr size_t kPlainTypes = std::variant_size_v<Content> - 1;
static_assert(kPlainTypes == size_t(TypeCode::RPCDictionary));

/// Dictionaries can hold dictionaries, so a packet could otherwise nest them until the stack overflows.
class NestingGuard {
public:
    NestingGuard() {
        // 32 levels pass and the 33rd throws. The check precedes the increment because a
        // constructor that throws gets no destructor call to undo it.
        if (*depth >= 32) throw std::length_error("Arguments are nested too deeply");
        ++*depth;
    }
    ~NestingGuard() { --*depth; }

private:
    static inline Global<int> depth;
};

/// The default value of the plain type with this code.
template <size_t Code = 0>
Content MakePlain(uint8_t code) {
    if constexpr (Code + 1 < kPlainTypes) {
        if (code != Code) return MakePlain<Code + 1>(code);
    }
    // The last plain type is reached without a comparison, so the caller must have checked that
    // the code is below kPlainTypes.
    return Content(std::in_place_index<Code>);
}

void SerializeValue(BitStream& stream, auto& value) {
    stream.Serialize(value);
}

void SerializeValue(BitStream&, std::monostate&) {}

void SerializeValue(BitStream& stream, Record& record) {
    const NestingGuard guard;
    record->SerializeArgument(stream);
}

void SerializeValue(BitStream& stream, Ref<Object>& object) {
    int32_t hash = stream.isWriting() ? Hash::StringHash(object->GetName()) : 0;
    stream.Serialize(hash);
    // Looked up when writing too, so a missing registration already shows at the sender. The hash
    // is written all the same, and a reader without that template gets null.
    Object* registered = Manager::GetObjectFromHashId(hash);
    if (stream.isReading()) object = registered;
    else if (!registered) LogError("Cant serialize object " + object->GetName() + " Because is hasnt been register");
}

}  // namespace

Value RpcArgument::ToValue() const {
    const auto convert = []<class T>(const T& value) -> Value {
        if constexpr (std::same_as<T, std::monostate>) return {};
        else if constexpr (std::same_as<T, Record>) return value->ToArgumentValue();
        else return Convert<T>::ToValue(value);
    };
    return std::visit(convert, content);
}

void RpcArgument::Write(BitStream& stream) {
    auto code = static_cast<uint8_t>(content.index());
    if (auto* record = As<Record>()) {
        const std::type_info& type = (*record)->GetArgumentType();
        // All records share one index in Content, so their code comes from the registry. An
        // unregistered type throws before a byte of the argument is written.
        const SerializableType* entry = SerializableType::Find(type);
        if (!entry) throw std::invalid_argument("Unregister serializable type " + NameOfType(type));
        code = static_cast<uint8_t>(entry->code);
    }
    stream.Serialize(code);
    std::visit([&](auto& value) { SerializeValue(stream, value); }, content);
}

void RpcArgument::Read(BitStream& stream) {
    uint8_t code = 0;
    stream.Serialize(code);
    if (code < kPlainTypes) content = MakePlain(code);
    else if (auto* entry = SerializableType::Find(TypeCode(code))) content = entry->create();
    else throw std::invalid_argument(Debug::Format("Unknown var arg type: {0}", code));
    // The content must already hold a default value of the right type, since that picks the
    // overload which reads into it.
    std::visit([&](auto& value) { SerializeValue(stream, value); }, content);
}

void RpcArgument::ThrowMismatch(const std::type_info& expected) const {
    throw std::invalid_argument(
        Debug::Format("an argument of type code {0} is no {1}", content.index(), NameOfType(expected)));
}

void SerializeVarAgs(BitStream& stream, RpcArguments& arguments) {
    // Checked before the cast to one byte, which would turn 256 into 0.
    if (arguments.size() > UINT8_MAX) throw std::length_error("Too many args!");
    auto count = static_cast<uint8_t>(arguments.size());
    stream.Serialize(count);
    // Changes nothing when writing; when reading, it makes the empty arguments that the loop
    // fills, 255 at most.
    arguments.resize(count);
    for (RpcArgument& argument : arguments) {
        if (stream.isWriting()) argument.Write(stream);
        else argument.Read(stream);
    }
}

}  // namespace QZ::Replication
