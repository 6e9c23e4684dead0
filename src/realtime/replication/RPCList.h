#pragma once

#include "core/bytes/BitStream.h"
#include "realtime/replication/Serializable.h"

#include <stdexcept>
#include <vector>

namespace QZ::Replication {

/// Any number of elements in one argument of a remote call. Copies share the elements.
template <ISerializable T>
class RPCList {
public:
    RPCList() : RPCList(std::vector<T>()) {}
    explicit RPCList(std::vector<T> items) : RPCList(std::make_shared<std::vector<T>>(std::move(items))) {}
    /// Adopts the list, which mustn't be null: both see each other's changes.
    explicit RPCList(std::shared_ptr<std::vector<T>> items) : list(std::move(items)) {}

    std::vector<T>& UnderlyingList() const { return *list; }
    size_t Count() const { return list->size(); }
    const T& operator[](size_t index) const { return list->at(index); }
    void Add(T element) { list->push_back(std::move(element)); }

    auto begin() const { return list->cbegin(); }
    auto end() const { return list->cend(); }

    void Serialize(BitStream& stream) {
        auto count = static_cast<int32_t>(Count());
        stream.Serialize(count);
        if (stream.isWriting()) {
            for (T& element : *list) element.Serialize(stream);
            return;
        }
        // The count comes from a peer, so the list grows only as far as the packet's bytes go.
        for (int32_t i = 0; i < count; ++i) {
            if (!stream.DataAvailable()) throw std::out_of_range("An RPCList is longer than its packet");
            list->emplace_back().Serialize(stream);
        }
    }

private:
    std::shared_ptr<std::vector<T>> list;
};

}  // namespace QZ::Replication
