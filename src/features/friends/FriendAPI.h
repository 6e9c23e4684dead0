/*
 * Builds the friend requests: each method packs its arguments into a parameter table and hands it
 * to the base class together with the callback. GetInfo, GetApplyList and Search use Post; the
 * others use PostOnce, which sends nothing while an equal request still waits. Requests that need
 * just a uid share PostUid.
 */
#pragma once

#include "features/friends/data/FriendData.h"
#include "service/PaidAPI.h"

namespace game {

/// The requests below "/friend/". All of them show the loading spinner.
class FriendAPI : public QZ::Lumox::PaidAPI {
public:
    // With isReqHistory, the reply should also contain the chat messages that are newer than
    // lastTime.
    void GetInfo(int64_t uid, int64_t lastTime, bool isReqHistory, const DataHandler& done) {
        Post("/friend/getInfo", {{"uid", uid}, {"lastTime", lastTime}, {"isReqHistory", isReqHistory}}, done);
    }
    /// If the player has sent too many applications, shows a message and doesn't call `done`.
    void Add(int64_t uid, const std::string& verifyInfo, const DataHandler& done);
    void AddFromBlacklist(int64_t uid, const std::string& verifyInfo, const DataHandler& done) {
        PostOnce("/friend/addFromBlacklist", {{"uid", uid}, {"verifyInfo", verifyInfo}}, done);
    }
    // The type is sent as its number, so renumbering eFriendType would change what the server
    // receives.
    void Delete(int64_t uid, eFriendType type, const DataHandler& done) {
        PostOnce("/friend/delete", {{"uid", uid}, {"type", static_cast<int32_t>(type)}}, done);
    }
    void Remove(int64_t uid, eFriendType type, const DataHandler& done) {
        PostOnce("/friend/remove", {{"uid", uid}, {"type", static_cast<int32_t>(type)}}, done);
    }
    void GetApplyList(const DataHandler& done) { Post("/friend/getApplyList", {}, done); }
    void Search(const std::string& text, const DataHandler& done) { Post("/friend/search", {{"text", text}}, done); }

    void LaunchChat(int64_t uid, const DataHandler& done) { PostUid("/friend/launchChat", uid, done); }
    void Blacklist(int64_t uid, const DataHandler& done) { PostUid("/friend/blacklist", uid, done); }
    void RemoveBlacklist(int64_t uid, const DataHandler& done) { PostUid("/friend/removeBlacklist", uid, done); }
    void Agree(int64_t uid, const DataHandler& done) { PostUid("/friend/agree", uid, done); }
    void Reject(int64_t uid, const DataHandler& done) { PostUid("/friend/reject", uid, done); }
    void SendVigor(int64_t uid, const DataHandler& done) { PostUid("/friend/sendVigor", uid, done); }
    void ReceiveVigor(int64_t uid, const DataHandler& done) { PostUid("/friend/receiveVigor", uid, done); }
    // Like and UnLike pass on the result of PostUid, so that the caller learns when the request
    // was dropped as a duplicate.
    bool Like(int64_t uid, const DataHandler& done) { return PostUid("/friend/like", uid, done); }
    bool UnLike(int64_t uid, const DataHandler& done) { return PostUid("/friend/unlike", uid, done); }

private:
    bool PostUid(std::string_view path, int64_t uid, const DataHandler& done) {
        return PostOnce(path, {{"uid", uid}}, done);
    }
};

}  // namespace game
