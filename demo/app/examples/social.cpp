/*
 * Opens the chat in its default room, in the alliance room with or without the notice, and in the
 * private room, and opens the mail by its id alone.
 */
#include "demo/app/examples.h"
#include "records/social/window_322_chat.h"

namespace demo {
namespace {

using namespace game;

const Examples examples = {
    {WindowId::Chat, [] { OpenWindow(ChatParams{}); }},
    {WindowId::Chat, "alliance", [] { OpenWindow(ChatParams{.room = {CHAT_TYPE::alliance}}); }},
    {WindowId::Chat, "notices", [] { OpenWindow(ChatParams{.room = {CHAT_TYPE::alliance}, .showCorpsNotice = true}); }},
    {WindowId::Chat, "private", [] { OpenWindow(ChatParams{.room = {CHAT_TYPE::private_}}); }},
    {WindowId::Mail, [] { OpenWindow(WindowId::Mail); }},
};

}  // namespace
}  // namespace demo
