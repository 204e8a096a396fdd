import { Injectable } from '@angular/core';
import { HttpRequests } from '@platform/http';
import { SecureStorage } from '@platform/storage';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { Json } from '../../models/json';
import { HttpService } from './http.service';
import { loggable } from './secrets';
import { SessionService } from './session.service';

/** Sends failed answers, and what a screen reports itself, to the back end's error log. */
@Injectable({ providedIn: 'root' })
export class ErrorLogsService {
  constructor(
    private readonly http: HttpService,
    private readonly requests: HttpRequests,
    private readonly sessionService: SessionService,
    private readonly envService: EnvironmentManagerService,
    private readonly storage: SecureStorage,
  ) {
    this.http.envErrorLogsApp.subscribe(({ method, url, requestData, responseData, additionalData }) => {
      const { status, headers, text } = responseData;
      const response = {
        statusCode: status,
        headers: Object.fromEntries([...headers].filter(([name]) => !/cookie|auth/i.test(name))),
        content: parsed(text),
      };
      void this.writeError(method, url, requestData, response, additionalData);
    });
  }

  async writeError(
    method: string,
    url: string,
    request: unknown,
    response: unknown,
    extra?: Json | null,
  ): Promise<void> {
    try {
      const { token, currentUser } = this.sessionService;
      const userUuid = (token && currentUser?.uuid) || null;
      const body = {
        userUuid,
        method,
        url,
        request: asText(request),
        response: asText(response),
        additionalData: loggable({ ...this.deviceRecord(), ...extra }),
      };
      await this.requests.send({
        method: 'POST',
        url: `${this.envService.env.apiUrl}error-logs-app${userUuid ? '' : '-notoken'}`,
        headers: this.http.getHeaders(),
        body: JSON.stringify(body),
      });
    } catch (error) {
      console.warn('The error log could not be written.', error);
    }
  }

  private deviceRecord(): Json {
    const { hardwareUuid, model, manufacturer, platform } = this.http.deviceInfoData ?? {};
    const stored = this.storage.get('hardwareUuid');
    return {
      hardwareUuid,
      model,
      manufacturer,
      platform,
      oldHardwareUuid: stored && stored !== hardwareUuid ? stored : 'null',
      appVersion: this.http.textVersion,
    };
  }
}

function asText(value: unknown): string {
  if (typeof value === 'string') return value;
  return value && typeof value === 'object' ? loggable(value) : '';
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
