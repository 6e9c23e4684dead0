#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace QZ::Lumox {

/// The server's errors that have a number.
ENUM(eResponseCode, Unknown = -1, Success = 0, InsufficientStamina, InsufficientHardCurrency, PlayerNotFound,
     InvalidGoldAmount, InsufficientSoftCurrency, InvalidArgument, CharacterNotFound, FailedUpdateCharacter,
     FailedLoadData, FailedSendPartyStartNotification, FailedComputingPowerUp, DbError, PortraitOperationLocked,
     PortraitNotReady, InsufficientSocialCurrency, TooManyPlayersForDungeon, InvalidRelicMachine, InvalidDungeon,
     InvalidLayout, CharacterWasNotInDungeon, GoldCheatDetected, LootCheatDetected, ItemDoesNotExist,
     SpiritsCheatDetected, SpiritsNotFound, DebugEndpointNotAvailable, InvalidNewCharacter, XPCheatDetected,
     CharacterMustBeInOwnDungeon, DungeonPartyInvalid, NameNotSet, FriendNotFound, FriendExist,
     FriendRequestCantInviteYourself, FriendRequestAlreadyMutual, FriendRequestAlreadyRequested, FriendRequestNotFound,
     FriendNotMutual, UserMessageNotFound, MessageNotFound, MessagePrizesNotFound, MessageParamsNotFound, PrizeNotFound,
     InvalidPrize, MessageListingFailed, MailNotFound, MailPrizesNotFound, MailParamsNotFound, InvalidTransactionId,
     FailedGetAdminMailId, PortraitStorageError, InvalidLootListName, ErrorParsingLootList, TooManyCharacters,
     InvalidServerDataVersion, DuplicatedServerDataVersion, ServerDataVersionActive, ServerDataVersionInactive,
     ServerDataSingleActiveForClientVersion, ServerDataNoCurrentVersion, ServerDataNotReady, ServerDataInvalidVersionId,
     ServerDataVersionNotReady, UserNameExists)

}  // namespace QZ::Lumox
