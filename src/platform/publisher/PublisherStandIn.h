#pragma once

namespace platform {

/// Stands in for the phone's class and the publisher's SDK behind it, so that a developer's machine can log
/// in. Every player is account 1001, and nothing can be bought.
///
/// An option of the program switches it on, on any platform. Answers go to the node "Game", in a later frame
/// as on a phone. The phone's notch is what engine::Screen::SafeArea leaves out on the left.
class PublisherStandIn {
public:
    static void SwitchOn();
};

}  // namespace platform
