#pragma once

#include "core/util/ObjectTrees.h"
#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

/// The player's items as the server keeps them. Requests are sent one after the other; the callbacks get their ids.
/// Nothing uses it yet.
class InventoryAPI : public ServiceAPI {
public:
    using ServiceAPI::ServiceAPI;

    int Sync(const IdCallback& callback) { return AskWithId(GetEndPoint().Get("/inventory"), {}, callback); }
    /// Items are a table, or none.
    int Add(const Value& items, const IdCallback& callback) { return Change("add", {}, items, callback); }
    int Use(const Value& items, const IdCallback& callback) { return Change("use", {}, items, callback); }
    /// With a negative cost, none is sent.
    int Purchase(const Value& items, int32_t cost, const IdCallback& callback) {
        return Change("purchase", cost >= 0 ? Table{{"cost", cost}} : Table(), items, callback);
    }

    bool IsDone(int id) const { return GetEndPoint().IsDone(id); }
    /// For tasks: co_await api.Wait(id).
    TaskHandle Wait(int id) { return GetEndPoint().Wait(id); }

private:
    int Change(const std::string& change, Table fields, const Value& items, const IdCallback& callback) {
        if (items) fields.Set("items", items);
        return AskWithId(GetEndPoint().Post("/inventory/" + change), fields, callback);
    }
};

/// Gets the results of the inventory's requests.
class InventoryListener {
public:
    virtual ~InventoryListener() = default;
    virtual void OnInventorySynced(int requestId) = 0;
    virtual void OnInventoryItemsAdded(int requestId, const Table& items) = 0;
    virtual void OnInventoryPurchaseFailed(int requestId) = 0;
};

/// Tells the scene's objects.
class DefaultInventoryListener : public InventoryListener {
public:
    void OnInventorySynced(int) override { Util::BroadcastMessage("OnInventorySynced"); }
    void OnInventoryItemsAdded(int, const Table& items) override {
        Util::BroadcastMessage("OnInventoryItemsAdded", items);
    }
    void OnInventoryPurchaseFailed(int) override { Util::BroadcastMessage("OnInventoryPurchaseFailed"); }
};

}  // namespace QZ::Lumox
