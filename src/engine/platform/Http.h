#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/world/Shared.h"

namespace engine {

// Takes the body of a successful answer piece by piece as it arrives, in place of collecting it in memory.
class DownloadHandler {
public:
    // `bufferSize` bounds the pieces.
    explicit DownloadHandler(size_t bufferSize = 4096) : bufferSize(bufferSize) {}
    virtual ~DownloadHandler() = default;

    // false breaks the exchange off.
    virtual bool ReceiveData(std::string_view piece) = 0;
    // All of it has arrived. Not called when the exchange fails.
    virtual void CompleteContent() {}

    const size_t bufferSize;
};

// One request and its answer. It goes on by itself, a step at the start of each frame, also when nobody holds
// it any more. Only https addresses are followed, besides http on this machine, and a server must
// prove who it is by its certificate.
class HttpExchange {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    static Shared<HttpExchange> Get(const std::string& address, Shared<DownloadHandler> handler = nullptr);
    // The fields travel as a URL-encoded form.
    static Shared<HttpExchange> PostForm(const std::string& address, const Fields& fields,
                                         const Fields& headers = {});
    static bool IsOnThisMachine(std::string_view address);  // such a server is never asked through a proxy
    static bool IsAnyUnderWay();
    // The next step of all, without waiting. For whoever holds a frame up: a server soon gives up on a silent client.
    static void MoveAll();

    // Ends the exchange with an error text; nothing arrives any more. Does nothing once it is done.
    void Abort();

    bool IsDone() const { return isDone; }
    // Empty while all is well. HTTP errors (status 400 and above) have one too: "404 Not Found".
    const std::string& GetError() const { return error; }
    int GetStatus() const { return status; }  // 0 until an answer comes
    // Names are in upper case. The status line, "HTTP/1.1 200 OK", is the first, under the name "STATUS".
    const Fields& GetHeaders() const { return headers; }
    std::string GetHeader(std::string_view name) const;  // the name in any case; empty when there is none
    const std::string& GetText() const { return text; }  // the body, unless a handler takes it

    float GetProgress() const;  // 0 to 1; 0 while the length of the body is unknown, 1 after a success
    int64_t GetReceivedBytes() const { return receivedBytes; }

private:
    friend class HttpTransfer;

    void End(std::string reason);

    std::string address;
    bool isDone = false;
    std::string error;
    int status = 0;
    Fields headers;
    std::string text;
    int64_t receivedBytes = 0;
    int64_t expectedBytes = 0;
};

}  // namespace engine
