/*
 * Checks how accounts and the UserManager share user objects. The fixture's managers serve both
 * the direct lookups and the Account constructor, so a user found by id can be compared by pointer
 * with the one in an account. The cases cover updating a user, skipping malformed entries, and
 * replacing or removing by id.
 */
#include "service/login/Account.h"

#include "core/BuildConfig.h"
#include "engine/testing/SceneTest.h"
#include "service/login/LoginManager.h"
#include "service/login/UserManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace QZ::Lumox {

namespace {

class AccountTest : public SceneTest {
protected:
    UserManager users;
    LoginManager logins;
};

TEST_F(AccountTest, HasOneObjectForEachUser) {
    const auto user = users.GetUser(Table{{"uid", "7"}, {"name", "Mira"}, {"level", 3}});
    EXPECT_TRUE(user->IsGuest());
    // The id matches as the text "7" and as the number 7.0. Fields that this table lacks, such as
    // the name, keep their earlier values.
    EXPECT_EQ(users.GetUser(Table{{"uid", 7.0}, {"level", 4}, {"email", "mira@game.test"}}), user);
    EXPECT_EQ(users[7], user);
    EXPECT_EQ(user->Name, "Mira");
    EXPECT_EQ(user->Level, 4);
    EXPECT_FALSE(user->IsGuest());
    EXPECT_EQ(users.GetUser(Table{{"name", "nobody"}}), nullptr);
    // Looking up an unknown id doesn't create a user.
    EXPECT_EQ(users[8], nullptr);
}

TEST_F(AccountTest, LeavesOutWhatIsNoUser) {
    // The account id arrives as text and is too large for 32 bits.
    const Account account(Table{{"naid", "123456789012"}, {"users", List{Table{{"name", "x"}}, 5, Table{{"uid", 7}}}}},
                          users, logins);
    EXPECT_EQ(account.AccountId, 123456789012);
    EXPECT_THAT(account.Users, ElementsAre(users[7]));
    EXPECT_THAT(Account({}, users, logins).Users, IsEmpty());
}

TEST_F(AccountTest, ReplacesWhatHasTheSameId) {
    Account account(Table{{"users", List{Table{{"uid", 7}}, Table{{"uid", 8}}}},
                          {"auth", Table{{"phone", Table{{"id", "a"}, {"data", Table{{"x", 1}}}}}}}},
                    users, logins);
    const auto seven = std::make_shared<User>(7), nine = std::make_shared<User>(9);
    account.Add(seven);
    account.Add(nine);
    // The new 7 takes the old one's place, and 9 goes to the end.
    EXPECT_THAT(account.Users, ElementsAre(seven, users[8], nine));
    account.Remove(*users[8]);
    EXPECT_THAT(account.Users, ElementsAre(seven, nine));

    // An unsupported method logs an error, but its entry stays with its id and data.
    EXPECT_THAT(TakeErrors(), ElementsAre("LoginManager: Error no authenticator found for name phone"));
    ASSERT_EQ(account.Authenticators.size(), 1);
    EXPECT_EQ(account.Authenticators[0].Data, Value(Table{{"x", 1}}));
    account.Add(AuthData{.Id = "a"});
    account.Add(AuthData{.Id = "b"});
    account.Remove(AuthData{.Id = "a"});
    ASSERT_EQ(account.Authenticators.size(), 1);
    EXPECT_EQ(account.Authenticators[0].Id, "b");
}

}  // namespace

}  // namespace QZ::Lumox
