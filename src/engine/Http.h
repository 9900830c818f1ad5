#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Shared.h"

namespace engine {

// Takes the body of an answer piece by piece as it arrives, in place of collecting it in memory.
class DownloadHandler {
public:
    // `bufferSize` bounds the pieces.
    explicit DownloadHandler(size_t bufferSize = 4096) : bufferSize(bufferSize) {}
    virtual ~DownloadHandler() = default;

    // false breaks the exchange off.
    virtual bool ReceiveData(std::string_view piece) = 0;
    // The whole body of a successful answer has arrived.
    virtual void CompleteContent() {}

    const size_t bufferSize;
};

// One request and its answer. It goes on by itself, a step each frame on the main thread, also when nobody
// holds it any more; what it holds can be read at any time. Only http and https addresses are followed, and a
// server must show a valid certificate.
class HttpExchange {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    static Shared<HttpExchange> Get(std::string address, Shared<DownloadHandler> handler = nullptr);
    // The fields travel as a URL-encoded form.
    static Shared<HttpExchange> PostForm(std::string address, const Fields& fields);

    // Ends the exchange with an error text; nothing arrives any more. Does nothing once it is done.
    void Abort();

    bool IsDone() const { return isDone; }
    // Empty while all is well. HTTP errors (status 400 and above) have one too: "404 Not Found".
    const std::string& GetError() const { return error; }
    // Of the status line; 0 when no answer came.
    int GetStatus() const { return status; }
    // In the order of arrival, names in upper case. The status line is among them under the name "STATUS".
    const Fields& GetHeaders() const { return headers; }
    // Empty when there is no such header; the name in any case.
    std::string GetHeader(std::string_view name) const;
    const std::string& GetText() const { return text; }  // the body, unless a handler took it

    float GetProgress() const;  // of the body, 0 to 1; 0 while its length is unknown, 1 when done without error
    int64_t GetReceivedBytes() const { return receivedBytes; }

    const std::string& GetAddress() const { return address; }

    ~HttpExchange();
    HttpExchange(const HttpExchange&) = delete;

private:
    friend class Http;
    HttpExchange() = default;

    std::string address;
    std::string body;
    Shared<DownloadHandler> handler;
    void* transfer = nullptr;  // the library's handle while under way

    bool isDone = false;
    int status = 0;
    std::string error;
    Fields headers;
    std::string text;
    int64_t receivedBytes = 0;
    int64_t expectedBytes = 0;
};

// The queue behind all exchanges.
class Http {
public:
    // Moves every exchange on without waiting. The engine calls it once a frame.
    static void Update();
    // Breaks everything off, for the end of the program and between tests.
    static void Reset();
    // An additional certificate authority that servers may be signed by, as a PEM file. Empty: the system's only.
    static void SetCertificateFile(std::string path);

private:
    friend class HttpExchange;
    static Shared<HttpExchange> Start(Shared<HttpExchange> exchange);
    static void Finish(HttpExchange& exchange, std::string error);
};

}  // namespace engine
