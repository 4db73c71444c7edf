#include "game/features/hangar/chat/lines/ChatItemMessage.h"

#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"
#include "game/common/identity/CutName.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatInput.h"
#include "game/features/hangar/chat/pages/ChatPage.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"

using engine::Preferences;

RECORD(ChatItemMessage::Decoration, NickColor, MessageColor);
COMPONENT(ChatItemMessage, _ownMessage, _moderatorMessage, _newMessage, _objectsActivatedForMe,
          _objectsActivatedForOther, _objectsActivatedForModerator, _objectsActivatedForNew, _messageLabel,
          _timeMessageLabel, _splitter);
COMPONENT(ChatItemMessageFriendsPage, OpenChat);

static constexpr std::size_t CHARACTERS_IN_NAME = 20, CUT_STEP = 8;
static constexpr std::int64_t LATEST_TIME = 4'102'444'800;  // the year 2100; a far later one overflows the clock
static constexpr std::size_t CHARACTERS_IN_ROW = 41;        // as many of the widest letter as fit into a row

/// The label shrinks a word that is longer than a row until it is unreadable.
static bool HasLongWord(std::string_view text) {
    const auto isLong = [](std::string_view word) { return engine::ToCharacters(word).size() > CHARACTERS_IN_ROW; };
    return std::ranges::any_of(engine::Split(text, ' '), isLong);
}

static std::string InRows(std::string_view text) {
    std::string rows;
    while (!text.empty()) {
        const std::string_view row = engine::FirstCharacters(text, CHARACTERS_IN_ROW);
        rows.append(rows.empty() ? "" : "\n").append(row);
        text.remove_prefix(row.size());
    }
    return rows;
}

void ChatItemMessage::Init(const NV::Models::Message& message) {
    ChatItem::Init(message.Sender);
    _message = message;
    const std::string kind = Name().substr(0, Name().find(':'));
    Owner().SetName(fmt::format("{}: {}", kind, engine::FirstCharacters(message.Content, CHARACTERS_IN_NAME)));
    ShowText();
    ShowTime();
    Decorate();
}

/// A text that does not fit with line breaks between words is also broken within words. One that still does not fit is
/// cut.
void ChatItemMessage::ShowText() {
    const auto fits = [this](const std::string& text) {
        _messageLabel->SetText(text);
        return _messageLabel->Owner().Size().y <= ChatPage::LINE_HEIGHT;
    };
    std::size_t length = ChatInput::SIGNLIMIT - 1;
    const std::string text = CutName(_message.Content, length);
    if (!HasLongWord(text) && fits(text)) return;
    while (!fits(InRows(CutName(_message.Content, length))) && length > CUT_STEP) length -= CUT_STEP;
}

/// The server keeps messages for years, so one that is older than a day also has its date.
void ChatItemMessage::ShowTime() {
    const bool hasTime = _message.CreateTime >= 1 && _message.CreateTime < LATEST_TIME;
    _splitter->SetActive(hasTime);
    _timeMessageLabel->Owner().SetActive(hasTime);
    if (!hasTime) return;
    const engine::UtcTime time{std::chrono::seconds(_message.CreateTime)};
    const bool isRecent = ServerClock::CorrectedDateTime() - time < std::chrono::days(1);
    _timeMessageLabel->SetText(engine::FormatDate(engine::ToLocal(time), isRecent ? "HH:mm" : "yyyy-MM-dd HH:mm"));
}

/// A message that names the player is coloured like their own.
void ChatItemMessage::Decorate() {
    const std::string& ownName = _profileInfo->PlayerName();
    const bool isOwn = _message.Sender.Id == _profileInfo->profileId;
    const bool isHighlighted = isOwn || (!ownName.empty() && _message.Content.contains(ownName));
    if (isHighlighted) _messageLabel->SetColor(_ownMessage.MessageColor);
    if (_message.IsModerator) _nameLabel->SetColor(_moderatorMessage.NickColor);
    else if (isHighlighted) _nameLabel->SetColor(_ownMessage.NickColor);
    MiscTools::SetObjectsActivity(_objectsActivatedForMe, isOwn);
    MiscTools::SetObjectsActivity(_objectsActivatedForModerator, !isOwn && _message.IsModerator);
    MiscTools::SetObjectsActivity(_objectsActivatedForOther, !isOwn && !_message.IsModerator);
}

void ChatItemMessage::PaintMessage(bool isNew) {
    _messageLabel->SetColor(isNew ? _newMessage.MessageColor : ui::Color());
    _nameLabel->SetColor(isNew ? _newMessage.NickColor : ui::Color());
    MiscTools::SetObjectsActivity(_objectsActivatedForNew, isNew);
}

// ---- a friend's line

/// The id tells apart two messages with the same words.
static std::string SeenMark(const NV::Models::Message& message) {
    return fmt::format("{} {}", message.Id, message.Content);
}

/// The line of a friend who has written nothing holds no message, and so has no id.
bool ChatItemMessageFriendsPage::IsUnseen() const {
    const std::string key = FriendsManager::ChatMarkKey(Player());
    if (!Preferences::Current().HasKey(key)) return true;
    return Message().Id != 0 && Preferences::Current().GetString(key) != SeenMark(Message());
}

void ChatItemMessageFriendsPage::MarkAsSeen() {
    Preferences::Current().SetString(FriendsManager::ChatMarkKey(Player()), SeenMark(Message()));
    PaintMessage(false);
}

void ChatItemMessageFriendsPage::OpenChat() { ChatController::Instance->OpenChatWithFriend(Player()); }
