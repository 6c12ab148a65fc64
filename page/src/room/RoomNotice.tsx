/** Stands where the conversation would, and says why it can't. */
export function RoomNotice({ title, body }: { title: string; body: string }) {
  return (
    <div className="m-auto max-w-80 p-6 text-center">
      <p className="font-medium">{title}</p>
      {body && <p className="mt-1 text-sm text-muted">{body}</p>}
    </div>
  );
}
