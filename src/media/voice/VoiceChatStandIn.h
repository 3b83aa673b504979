#pragma once

namespace media {

/// Stands in for the voice-chat service on a developer's machine. It records from the microphone; what is sent stays in
/// a folder of this machine, where every client of the same user finds it. It can't listen: the text tells how long the
/// message is.
class VoiceChatStandIn {
public:
    static void SwitchOn();
};

}  // namespace media
